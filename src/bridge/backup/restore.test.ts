import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { bytesToBase64 } from "#/lib/bytes";
import type { FileStore } from "#/platform/fileStore";
import { madeUpBytes, madeUpJournal } from "../../../tests/madeUpJournal";
import { createMemoryFiles } from "../../../tests/memoryFiles";
import { createEntriesStore, ENTRIES_PATH } from "../entriesStore";
import { type BackupOrder, writeBackupFile } from "./buildBackupFile";
import { finishRestore } from "./pendingRestore";
import { restoreInto } from "./restoreBackup";

const PASSWORD = "pässword 🔑 ";
const silently = () => undefined;

async function fill(files: FileStore, entries: unknown[], media: { name: string; length: number }[]) {
  await files.write(ENTRIES_PATH, JSON.stringify(entries));
  for (const { name, length } of media) await files.write(`media/${name}`, madeUpBytes(length));
}

/** Everything that a journal is, as a start of the page finds it. */
async function readJournal(files: FileStore) {
  await finishRestore(files);
  const media: Record<string, string> = {};
  // As text: comparing long lists of numbers takes seconds.
  for (const name of await files.list("media")) {
    Object.defineProperty(media, name, {
      value: bytesToBase64((await files.read(`media/${name}`))!),
      enumerable: true,
    });
  }
  return {
    entries: await createEntriesStore(files).getLoaded(),
    media,
    texts: Object.fromEntries(
      Object.keys(madeUpJournal.storedTexts).map((key) => [key, localStorage.getItem(key)]),
    ),
    rubbish: await files.list("restore/media"),
  };
}

const otherJournal = [
  { id: "free", title: "Another life", createdAt: "2024-01-01", updatedAt: "2999-01-01" },
];
const otherMedia = [
  { name: "1700000000000-F_to_1.jpg", length: 5 },
  { name: "old.jpg", length: 50 },
];

/** The second device, with a journal and a lock of its own. */
async function createSecondDevice() {
  const device = createMemoryFiles();
  await fill(device.files, otherJournal, otherMedia);
  localStorage.clear();
  localStorage.setItem("qb_password_hash", "mine");
  localStorage.setItem("qb_level", '{"totalXP":1}');
  return device;
}

const pictureOf = (bytes: number) => `<img src="data:image/png;base64,${bytesToBase64(madeUpBytes(bytes))}">`;
const picture = pictureOf(30_000);
const entriesWithPictures = madeUpJournal.entries.map((entry) =>
  entry.id === "free" ? { ...entry, content: entry.content + picture } : entry,
);

/** Somebody made a backup that would lock its reader out. */
const theirLocks = {
  qb_pattern_hash: "theirs",
  qb_lockout: '{"failedAttempts":9,"lockedUntil":979000000000000}',
  qb_2fa: '{"enabled":true,"secret":"THEIRS"}',
  qb_safe_settings: "{}",
  quillaby_device_hash: "theirs",
};

/** Writes the device's journal into a backup. */
async function backUp(files: FileStore, order: Partial<BackupOrder> = {}): Promise<Blob> {
  const pieces: Blob[] = [];
  const write = (piece: Uint8Array<ArrayBuffer>) => void pieces.push(new Blob([piece]));
  const { getLoaded: readEntries } = createEntriesStore(files);
  await writeBackupFile({ password: PASSWORD, report: silently, write, ...order }, { files, readEntries });
  return new Blob(pieces);
}

let backup: Blob;
let expected: Awaited<ReturnType<typeof readJournal>>;

beforeAll(async () => {
  const { files } = createMemoryFiles();
  await fill(files, entriesWithPictures, madeUpJournal.media);
  for (const [key, text] of Object.entries(madeUpJournal.storedTexts)) localStorage.setItem(key, text);
  localStorage.setItem("qb_password_hash", "theirs");
  backup = await backUp(files, { extra: { ...theirLocks, language: "de" } });
  expected = await readJournal(files);
});

beforeEach(() => void vi.spyOn(console, "error").mockReturnValue());
afterEach(() => vi.restoreAllMocks());

test("a backup brings everything over, to an empty device and to one with another journal", async () => {
  expect(expected.entries).toEqual(entriesWithPictures);
  expect(Object.keys(expected.media)).toHaveLength(madeUpJournal.media.length);

  localStorage.clear();
  const empty = createMemoryFiles();
  expect(await restoreInto(empty.files, backup, PASSWORD, silently)).toMatchObject({
    success: true,
    metadata: { version: 2, appVersion: "0.0.1-mobile", entryCount: 5, mediaCount: 4 },
    localStorageData: { ...madeUpJournal.storedTexts, language: "de", ...theirLocks },
  });
  expect(await readJournal(empty.files)).toEqual(expected);
  for (const key of Object.keys(theirLocks)) expect(localStorage.getItem(key), key).toBeNull();

  const second = await createSecondDevice();
  await second.files.write("store/safe.json", '{"notes":["mine"]}');
  const steps: string[] = [];
  await restoreInto(
    second.files,
    backup,
    PASSWORD,
    (phase, percent) => void steps.push(`${phase} ${percent}`),
  );
  expect(await readJournal(second.files)).toEqual(expected);
  expect(new TextDecoder().decode(await second.files.read("store/safe.json"))).toBe('{"notes":["mine"]}');
  expect(localStorage.getItem("qb_password_hash")).toBe("mine");
  const extracting = [0, 25, 50, 75, 100, 100].map((percent) => `extracting ${percent}`);
  expect(steps).toEqual(["decrypting 0", "decrypting 100", ...extracting]);

  // The page that is still open writes its old values, then it goes.
  localStorage.setItem("qb_level", '{"totalXP":1}');
  dispatchEvent(new Event("pagehide"));
  expect(localStorage.getItem("qb_level")).toBe(madeUpJournal.storedTexts.qb_level);
});

test("what other windows haven't saved yet keeps its photos, also when one has just been closed", async () => {
  const { files } = await createSecondDevice();
  const unsaved = (path: string) => JSON.stringify([{ fields: { media: [{ path }] } }]);
  for (const name of ["new.jpg", "last.jpg"]) await files.write(`media/${name}`, madeUpBytes(9));
  await files.write("store/unsaved/window", unsaved("media/new.jpg"));
  localStorage.setItem("qb_unsaved_closed", unsaved("media/last.jpg"));
  await restoreInto(files, backup, PASSWORD, silently);
  const names = await files.list("media");
  expect(["new.jpg", "last.jpg", "old.jpg"].filter((name) => names.includes(name))).toEqual([
    "new.jpg",
    "last.jpg",
  ]);
});

/** Browsers hold no text above a certain length. This plays one whose limit is nearer. */
function limitTexts(longest: number): void {
  const held = (text: string) => {
    if (text.length > longest) throw new RangeError("Invalid string length");
    return text;
  };
  const { parse, stringify } = JSON;
  const { decode } = TextDecoder.prototype;
  vi.spyOn(JSON, "stringify").mockImplementation((value) => held(stringify(value)));
  vi.spyOn(JSON, "parse").mockImplementation((text) => parse(held(text)) as unknown);
  vi.spyOn(TextDecoder.prototype, "decode").mockImplementation(function (this: TextDecoder, bytes) {
    return held(decode.call(this, bytes));
  });
}

test("a journal with more pictures in its texts than one text can hold comes over", async () => {
  const entries = [3_000_000, 3_000_001, 1, 9_000_000].map((bytes) => ({
    ...madeUpJournal.entries[0]!,
    id: `${bytes}`,
    content: pictureOf(bytes),
  }));
  const first = createMemoryFiles();
  await createEntriesStore(first.files).change(() => ({ items: entries, answer: undefined }));
  const second = createMemoryFiles();
  const steps: string[] = [];
  limitTexts(13_000_000);
  const file = await backUp(first.files);
  const report = (phase: string, percent: number) => void steps.push(`${phase} ${percent}`);
  expect(await restoreInto(second.files, file, PASSWORD, report)).toMatchObject({
    success: true,
    metadata: { entryCount: 4 },
  });
  const restored = await createEntriesStore(second.files).getLoaded();
  expect(restored.map(({ id }) => id)).toEqual(entries.map(({ id }) => id));
  for (const [i, { content }] of restored.entries()) expect(content === entries[i]?.content).toBe(true);
  const extracting = steps.filter((step) => step.startsWith("extracting"));
  expect(extracting).toEqual([0, 25, 50, 50, 100].map((percent) => `extracting ${percent}`));
});

test("a limit counts pictures wherever they lie, before anything is written", async () => {
  const { files } = createMemoryFiles();
  await fill(files, entriesWithPictures, [{ name: "a.jpg", length: 30_000 }]);
  const write = vi.fn<BackupOrder["write"]>();
  await expect(backUp(files, { write, sizeLimit: 79_000 })).rejects.toThrow(/^BACKUP_TOO_LARGE 1 1$/);
  expect(write).not.toHaveBeenCalled();
  await backUp(files, { write, sizeLimit: 85_000 });
  expect(write).toHaveBeenCalled();
});

test("another password, a cut file and a changed byte leave the old journal", async () => {
  const { files } = await createSecondDevice();
  const before = await readJournal(files);
  const changedAt = async (at: number) => {
    const bytes = new Uint8Array(await backup.arrayBuffer());
    bytes[at]! ^= 1;
    return new Blob([bytes]);
  };
  const refused: [string, Blob, string][] = [
    ["Invalid password", backup, PASSWORD.trim()],
    ["Invalid password", backup.slice(0, -1), PASSWORD],
    ["Invalid password", backup.slice(0, 60), PASSWORD],
    ["Invalid password", backup.slice(0, 30), PASSWORD],
    ["Invalid password", await changedAt(20), PASSWORD],
    ["Invalid password", await changedAt(100_000), PASSWORD],
    ["Invalid password", await changedAt(backup.size - 1), PASSWORD],
    ["Invalid backup file format", await changedAt(3), PASSWORD],
    ["Invalid backup file format", backup.slice(0, 15), PASSWORD],
    ["DESKTOP_BACKUP", new Blob(["QUILLABY_BACKUP_V1 and more"]), PASSWORD],
  ];
  for (const [error, file, password] of refused) {
    expect(await restoreInto(files, file, password, silently)).toEqual({ success: false, error });
  }
  expect(await readJournal(files)).toEqual(before);
});

/** Lets some changes through. Then the page is gone and nothing of it runs on. */
function closedAfter(files: FileStore, changes: number): FileStore {
  let left = changes;
  const closed: FileStore = new Proxy(files, {
    get:
      (target, name: keyof FileStore) =>
      async (...args: unknown[]) => {
        if (name === "writeAll") {
          for (const [path, content] of args[0] as [string, string][]) await closed.write(path, content);
          return undefined;
        }
        if (name === "moveAll") {
          for (const [from, to] of args[0] as [string, string][]) await closed.move(from, to);
          return undefined;
        }
        if (["write", "append", "move", "delete", "removeFolder"].includes(name)) left--;
        if (left < 0) throw new Error("The page is closed");
        return (target[name] as (...given: unknown[]) => unknown)(...args);
      },
  });
  return closed;
}

test("a restore that ends anywhere because the page is closed leaves the old journal or the new one", async () => {
  const outcomes: string[] = [];
  for (let changes = 0; outcomes.at(-1) !== "finished"; changes++) {
    const { files } = await createSecondDevice();
    const before = await readJournal(files);
    const closing = closedAfter(files, changes);
    const result = await restoreInto(closing, backup, PASSWORD, silently).catch(() => undefined);
    const after = await readJournal(files);
    const isNew = after.entries.length === 5;
    expect(after, `after ${changes} changes`).toEqual(isNew ? expected : before);
    // What was answered as restored is there.
    expect(isNew).toBe(result?.success === true);
    const ended = vi.mocked(console.error).mock.calls.length === 0 && isNew;
    outcomes.push(ended ? "finished" : isNew ? "new" : "old");
    vi.mocked(console.error).mockClear();
  }
  expect(new Set(outcomes)).toEqual(new Set(["old", "new", "finished"]));
});

test("on a device that is and stays nearly full, either journal can be read afterwards", async () => {
  const outcomes = new Set<string>();
  for (let room = 300_000; room <= 1_200_000; room += 50_000) {
    const { files, state } = await createSecondDevice();
    const before = await readJournal(files);
    state.room = room;
    const result = await restoreInto(files, backup, PASSWORD, silently).catch(() => undefined);
    expect(await readJournal(files), `with ${room} bytes`).toEqual(result?.success ? expected : before);
    outcomes.add(result?.success ? "new" : "old");
  }
  expect(outcomes).toEqual(new Set(["old", "new"]));
  expect(console.error).not.toHaveBeenCalled();
});

test("a device with little room takes its own backup back, and a photo that it lacks", async () => {
  const { files, state } = createMemoryFiles();
  await restoreInto(files, backup, PASSWORD, silently);
  await files.write("store/entries.json", "[]");
  await files.delete('media/ä "quoted" 🌿.m4a');
  await files.write("media/1700000000000-F_to_1.jpg", madeUpBytes(300_001).reverse());
  for (const room of [700_000, 1_300_000]) {
    state.room = room;
    const result = await restoreInto(files, backup, PASSWORD, silently).catch(() => undefined);
    // The changed photo has to lie there twice for a while.
    expect(result?.success === true, `with ${room} bytes`).toBe(room === 1_300_000);
  }
  expect(await readJournal(files)).toEqual(expected);
  state.room = 700_000;
  expect(await restoreInto(files, backup, PASSWORD, silently)).toMatchObject({ success: true });
  expect(await readJournal(files)).toEqual(expected);
});

test("of two restores at once one waits, and a lock that was set meanwhile keeps its journal", async () => {
  const { files } = await createSecondDevice();
  const before = await readJournal(files);
  const refuse = async () => false;
  expect(await restoreInto(files, backup, PASSWORD, silently, refuse)).toMatchObject({ success: false });
  expect(await readJournal(files)).toEqual(before);

  const both = await Promise.all([1, 2].map(() => restoreInto(files, backup, PASSWORD, silently)));
  expect(both).toMatchObject([{ success: true }, { success: true }]);
  expect(await readJournal(files)).toEqual(expected);
});
