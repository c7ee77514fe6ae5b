import { expect, test } from "vitest";
import { SUPPORTED_LANGUAGES } from "#/lib/text";
import { APP_VERSION } from "#/lib/version";
import { compareVersions } from "./compareVersions";
import { buildReleaseNotesList } from "./releaseNotes";

test.each([
  ["0.4.8-beta.8", "0.4.8", -1],
  ["0.4.8", "0.4.9-beta.1", -1],
  ["0.4.8-beta.9", "0.4.8-beta.10", -1],
  ["0.4.8-beta", "0.4.8-beta.1", -1],
  ["0.4.8-Beta", "0.4.8-alpha", -1],
  ["1.2", "1.2.0.9", 0],
  ["x.2.0", "0.2.0", 0],
  ["1.0.0-rc-2", "1.0.0-rc", 0],
  ["1.0.0-", "1.0.0", -1],
  ["1.0.0-1.2", "1.0.0-1.10", 0],
  ["1.0.0-beta.2", "1.0.0-beta.x", -1],
])("%s against %s: %i", (a, b, sign) => {
  expect(Math.sign(compareVersions(a, b))).toBe(sign);
  expect(Math.sign(compareVersions(b, a))).toBe(0 - sign);
});

test("the notes begin with the running version and say the same in each language", () => {
  const languages = SUPPORTED_LANGUAGES;
  const lists = languages.map(buildReleaseNotesList);
  for (const [at, notes] of lists.entries()) {
    expect(notes[0]?.version).toBe(APP_VERSION);
    const items = new Set(notes.flatMap(({ sections }) => sections).flatMap((section) => section.items));
    expect(items.size, languages[at]).toBe(107);
    for (const text of items) {
      expect(text).toMatch(/^\p{Extended_Pictographic}|^⭕/u);
      expect(text.length, text).toBeLessThanOrEqual(120);
    }
  }
  expect(buildReleaseNotesList("pt")).toEqual(buildReleaseNotesList("en"));
});
