import { zipSync, type Zippable } from "fflate";
import { expect, test } from "vitest";
import { bytesToBase64, concatBytes } from "#/lib/bytes";
import { randomBytes } from "#/lib/crypto/random";
import { openBackup } from "./openBackup";
import { listZipFiles, readZipEntries } from "./zip";

const utf8 = (text: string) => new TextEncoder().encode(text);
const json = (value: unknown) => utf8(JSON.stringify(value));

async function legacyFile(content: Uint8Array<ArrayBuffer>, password = "old"): Promise<Blob> {
  const digest = await crypto.subtle.digest("SHA-256", utf8(password));
  const key = await crypto.subtle.importKey("raw", digest, "AES-CBC", false, ["encrypt"]);
  const iv = randomBytes(16);
  const sealed = new Uint8Array(await crypto.subtle.encrypt({ name: "AES-CBC", iv }, key, content));
  return new Blob([`\n${bytesToBase64(concatBytes(iv, sealed))}\n`]);
}
const zipped = (files: Zippable) => legacyFile(concatBytes(zipSync(files)));

test("an older backup gives its entries, with what they lack filled in", async () => {
  const file = await zipped({
    "data.json": json({
      entries: [
        {
          id: 7,
          title: "Föto",
          content: "<p>x</p>",
          mood: "calm",
          tags: ["a"],
          createdAt: "2020-01-01",
          media: 1,
        },
        { tags: "none" },
      ],
      settings: { exportedAt: "2020-02-02" },
    }),
    "metadata.json": json({ mediaCount: 3 }),
  });
  const backup = await openBackup(file, "old");
  expect(backup).toMatchObject({
    metadata: { version: 2, appVersion: "Desktop", createdAt: "2020-02-02", entryCount: 2, mediaCount: 3 },
    localStorage: {},
    media: [],
  });
  const [first, second] = "entries" in backup ? backup.entries : [];
  expect(first).toEqual({
    id: "7",
    title: "Föto",
    content: "<p>x</p>",
    mood: "calm",
    tags: ["a"],
    createdAt: "2020-01-01",
    updatedAt: "2020-01-01",
  });
  expect(second).toMatchObject({ title: "", content: "", tags: [] });
  expect(second?.id).toMatch(/^[0-9a-f-]{36}$/);
});

test("what is no older backup is refused, never thrown", async () => {
  const good = await zipped({ "data.json": json({ entries: [] }) });
  expect(await openBackup(good, "old")).toMatchObject({ entries: [] });
  expect(await openBackup(good, "new")).toHaveProperty("error");
  const unreadable = [
    zipped({ "data.json": json({ settings: {} }) }),
    zipped({ "data.json": utf8("{") }),
    zipped({ "other.json": json({ entries: [] }) }),
    legacyFile(utf8("no archive")),
    new Blob([]),
    new Blob([bytesToBase64(randomBytes(16))]),
    new Blob([randomBytes(5000)]),
  ];
  for (const file of unreadable) {
    expect(await openBackup(await file, "old")).toEqual({ error: "Invalid backup file format" });
  }
});

test("the archive's names are only names, and a cut archive is refused", async () => {
  const content = utf8("snow ".repeat(500));
  const archive = zipSync({
    "folder/": new Uint8Array(),
    "folder/ä.txt": content,
    "stored.txt": [content, { level: 0 }],
    ["__proto__"]: content,
    constructor: content,
  });
  const files = readZipEntries(archive);
  expect([...files.keys()].sort()).toEqual(["__proto__", "constructor", "folder/ä.txt", "stored.txt"]);
  for (const file of files.values()) expect(file).toEqual(content);
  // The same from a file on the disk, with a comment at its end.
  const commented = concatBytes(archive.subarray(0, -2), new Uint8Array([5, 0]), utf8("hello"));
  const listed = await listZipFiles(new Blob([commented]));
  expect(listed.map(({ name }) => name)).toEqual([...files.keys()]);
  for (const file of listed) {
    expect(file.size).toBe(content.length);
    expect(new Uint8Array(await (await file.read()).arrayBuffer())).toEqual(content);
  }

  expect(() => readZipEntries(archive.subarray(0, -30))).toThrow("Invalid ZIP (no central directory)");
  expect(() => readZipEntries(new Uint8Array(10))).toThrow("Invalid ZIP (no central directory)");
  const misleading = archive.slice();
  const lastRecord = misleading.findLastIndex((_, i) => misleading[i] === 0x01 && misleading[i + 1] === 0x02);
  misleading.fill(0xff, lastRecord + 40, lastRecord + 44);
  expect(() => readZipEntries(misleading)).toThrow();

  await expect(listZipFiles(new Blob([archive.subarray(0, -30)]))).rejects.toThrow("Invalid ZIP");
  // A file that claims to be short fills no memory.
  const bomb = zipSync({ "a.jpg": new Uint8Array(1_000_000) });
  const record = bomb.findLastIndex((_, i) => bomb[i] === 0x01 && bomb[i + 1] === 0x02);
  bomb.set([9, 0, 0, 0], record + 22);
  const [file] = await listZipFiles(new Blob([bomb]));
  expect(file?.size).toBe(9);
  await expect(file?.read()).rejects.toThrow();
});
