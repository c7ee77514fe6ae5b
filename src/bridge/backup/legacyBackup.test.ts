import { zipSync, type Zippable } from "fflate";
import { expect, test } from "vitest";
import { bytesToBase64, concatBytes } from "#/lib/bytes";
import { randomBytes } from "#/lib/crypto/random";
import { openBackup } from "./openBackup";
import { listZipFiles } from "./zip";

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

async function openWhole(file: Blob) {
  const backup = await openBackup(file, "old");
  if ("error" in backup) return backup;
  return { ...backup, entries: (await Promise.all(backup.entries.map(({ read }) => read()))).flat() };
}

/** Where an archive's list says how large a file is, and where it begins. */
const [SIZE, AT] = [24, 42];

function withLastRecord(archive: Uint8Array, field: number, value: number): Uint8Array<ArrayBuffer> {
  const changed = new Uint8Array(archive);
  const record = changed.findLastIndex((_, i) => changed[i + 2] === 0x01 && changed[i + 3] === 0x02);
  new DataView(changed.buffer).setUint32(record + field, value, true);
  return changed;
}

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
  const backup = await openWhole(file);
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
  expect(await openWhole(good)).toMatchObject({ entries: [] });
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

test("of what is packed into an older backup, only its entries are unpacked, and no endless ones", async () => {
  const good = zipSync({ "data.json": json({ entries: [] }), "snow.bin": new Uint8Array(9) });
  const unreadable = withLastRecord(good, AT, 0xffffffff);
  expect(await openWhole(await legacyFile(unreadable))).toMatchObject({ entries: [] });
  const endless = withLastRecord(zipSync({ "data.json": json({ entries: [] }) }), SIZE, 500_000_001);
  expect(await openBackup(await legacyFile(endless), "old")).toHaveProperty("error");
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
  // With a comment at its end.
  const commented = concatBytes(archive.subarray(0, -2), new Uint8Array([5, 0]), utf8("hello"));
  const listed = await listZipFiles(new Blob([commented]));
  const names = listed.map(({ name }) => name);
  expect(names.sort()).toEqual(["__proto__", "constructor", "folder/ä.txt", "stored.txt"]);
  for (const file of listed) {
    expect(file.size).toBe(content.length);
    expect(new Uint8Array(await (await file.read()).arrayBuffer())).toEqual(content);
  }

  const unreadable = [archive.subarray(0, -30), new Uint8Array(10)];
  for (const cut of unreadable) await expect(listZipFiles(new Blob([cut]))).rejects.toThrow("Invalid ZIP");
  const lost = (await listZipFiles(new Blob([withLastRecord(archive, AT, 0xffffffff)]))).at(-1);
  await expect(lost?.read()).rejects.toThrow();

  // A file that claims to be short fills no memory.
  const bomb = withLastRecord(zipSync({ "a.jpg": new Uint8Array(1_000_000) }), SIZE, 9);
  const [file] = await listZipFiles(new Blob([bomb]));
  expect(file?.size).toBe(9);
  await expect(file?.read()).rejects.toThrow();
});
