import { expect, test } from "vitest";
import { bytesToBase64, concatBytes } from "#/lib/bytes";
import type { JournalEntry } from "#/journal/entry";
import { madeUpBytes, madeUpJournal } from "../../../tests/madeUpJournal";
import { createMemoryFiles } from "../../../tests/memoryFiles";
import { writePayload } from "./payload";

/** Longer than a piece, with letters of four bytes across its borders. */
const long = { id: "long", content: `.${"🌙".repeat(300_000)}` } as JournalEntry;

test.each([
  ["an empty journal", [], []],
  ["a full one", [...madeUpJournal.entries, long], ["a.jpg", 'ä "b".m4a']],
])("%s is told in pieces of the one JSON text that older versions read", async (_, entries, names) => {
  const { files } = createMemoryFiles();
  for (const name of names) await files.write(`media/${name}`, madeUpBytes(500_000));
  const { metadata, pieces } = writePayload(files, entries, names, { language: "de" });
  const told: Uint8Array[] = [];
  for await (const piece of pieces) told.push(piece.slice());
  const { appVersion, createdAt } = metadata;
  const media = Object.fromEntries(names.map((name) => [name, bytesToBase64(madeUpBytes(500_000))]));
  const expected = {
    format: "quillaby-mobile-web",
    version: 1,
    appVersion,
    createdAt,
    entries,
    media,
    localStorage: { language: "de" },
  };
  expect(new TextDecoder().decode(concatBytes(...told)) === JSON.stringify(expected)).toBe(true);
});
