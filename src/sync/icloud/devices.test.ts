import fc from "../../../tests/random";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { EntryChangedError } from "#/bridge/entryChanged";
import { ENTRIES_PATH } from "#/bridge/entriesStore";
import type { JournalEntry } from "#/journal/entry";
import {
  createContainer,
  createSyncedDevice,
  setUpFrom,
  type SyncedDevice,
} from "../../../tests/syncDevices";
import { mediaName } from "./media";
import type { ICloudSyncState } from "./records";

/** The same password gives the same key; to derive it each time would take most of the test. */
vi.mock("#/lib/crypto/pbkdf2", async (importOriginal) => {
  const { pbkdf2 } = await importOriginal<typeof import("#/lib/crypto/pbkdf2")>();
  const keys = new Map<string, ReturnType<typeof pbkdf2>>();
  return {
    pbkdf2: (password: string, salt: Uint8Array<ArrayBuffer>) => {
      if (!keys.has(password)) keys.set(password, pbkdf2(password, salt));
      return keys.get(password);
    },
  };
});

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2026, 5, 1) });
  for (const level of ["error", "warn", "info"] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const HOUR_MS = 3_600_000;

const pass = (ms: number) => vi.setSystemTime(Date.now() + ms);

const settle = () => new Promise((resolve) => setImmediate(resolve));

/** A record as every device should have it: a field that holds nothing is as good as absent. */
function comparable(entry: JournalEntry) {
  const fields = Object.entries(entry)
    .filter(([, value]) => value !== undefined && value !== null)
    .sort(([a], [b]) => (a < b ? -1 : 1));
  return {
    ...(Object.fromEntries(fields) as Partial<JournalEntry>),
    media: entry.media?.map(mediaName) ?? [],
  };
}

/** What a device has noted of its sync. */
const stateOf = ({ records }: SyncedDevice) =>
  JSON.parse(records.get("qb_icloud_sync_state") ?? "{}") as Partial<ICloudSyncState>;

const journalOf = async (device: SyncedDevice) =>
  (await device.db().getAllEntries(true))
    .map(comparable)
    .sort((a, b) => (String(a.id) < String(b.id) ? -1 : 1));

const USUAL = new Set([
  "write",
  "sync",
  "meet",
  "trash",
  "untrash",
  "die",
  "damage",
  "backUp",
  "restore",
  "offOn",
  "emptied",
  "newPassword",
  "newPhone",
  "logIn",
]);

const action = fc.record({
  who: fc.nat(4),
  which: fc.nat(5),
  what: fc.oneof(
    { weight: 6, arbitrary: fc.constantFrom("write", "write", "new", "sync", "syncAll", "meet") },
    { weight: 3, arbitrary: fc.constantFrom("photo", "trash", "untrash", "mood", "unmood", "tag", "rename") },
    {
      weight: 2,
      arbitrary: fc.constantFrom("die", "tear", "offline", "emptyListings", "nullReads", "full", "heal"),
    },
    {
      weight: 1,
      arbitrary: fc.constantFrom(
        "backUp",
        "restore",
        "reset",
        "clock",
        "offOn",
        "emptied",
        "newPassword",
        "newPhone",
        "logIn",
        "begin",
        "damage",
      ),
    },
    { weight: 1, arbitrary: fc.constantFrom("beginReset", "dieInReset", "tearMarker", "tearMeta") },
  ),
  ms: fc.constantFrom(1, 50, 3000, 400_000),
});
type Action = typeof action extends fc.Arbitrary<infer T> ? T : never;

/** What happens on most days, and what goes wrong in most lives. */
const usualAction = action.filter(({ what }) => USUAL.has(what));

/** Lets devices do what people, networks and batteries do to them; then all of them get some quiet. */
async function play(count: number, isLate: boolean, pauses: number[], actions: Action[]): Promise<void> {
  let at = 0;
  const container = createContainer(() => pauses[at++ % pauses.length] ?? 0, isLate);
  const devices = Array.from({ length: count }, (_, i) =>
    createSyncedDevice(container, `device ${i}`, undefined, i === 1),
  );
  const words: { word: string; stamp: string; by: SyncedDevice; lost?: boolean; isOnlySent?: boolean }[] = [];
  const photos: string[] = [];
  const backups = new Map<SyncedDevice, Awaited<ReturnType<SyncedDevice["backUp"]>>>();
  const passwords = new Map<SyncedDevice, string>();
  const join = (device: SyncedDevice) => device.engine().enableICloudSync(passwords.get(device) ?? "secret");
  const logIn = (device: SyncedDevice) => device.engine().takeNewPassword(passwords.get(device) ?? "secret");
  const makers = new Map<string, string>();
  /** The latest stamp that any device gave an entry, as long as nothing was wiped. */
  const latest = new Map<string, string>();
  /** What restored backups hold, until somebody writes it anew. */
  const restored = new Map<string, { entry: JournalEntry; by: SyncedDevice; at: string }>();
  /** Joining anew, a device takes what arrives later for newer. */
  const forgetRestored = (by: SyncedDevice) => {
    for (const [id, each] of restored) if (each.by === by) restored.delete(id);
  };
  let hasWrongClock = false;
  let isMetaLost = false;
  let torn = 0;
  let isVoid = false;
  let isWiped = false;
  const running: Promise<unknown>[] = [];

  const claim = (by: SyncedDevice, { id, updatedAt }: JournalEntry) => {
    const stamp = `${id} ${updatedAt}`;
    if ((makers.get(stamp) ?? by.name) !== by.name) isVoid = true;
    makers.set(stamp, by.name);
    restored.delete(id);
  };
  const note = (by: SyncedDevice, entry: JournalEntry | null, word?: string) => {
    if (!entry) return;
    claim(by, entry);
    if (entry.updatedAt > (latest.get(entry.id) ?? "")) latest.set(entry.id, entry.updatedAt);
    if (word) words.push({ word, stamp: entry.updatedAt, by });
  };

  /** What no other device has had yet is gone with the journal. */
  const loseUnsent = (device: SyncedDevice, all: JournalEntry[]) => {
    const { entries: sent = {} } = stateOf(device);
    // A reset by a slow clock takes out what others have sent, and they keep it: they send it again.
    const isTakenOut = isWiped && hasWrongClock;
    const isThere = ({ id, updatedAt }: JournalEntry) => !isLate && !isTakenOut && sent[id] === updatedAt;
    const kept = all
      .filter(isThere)
      .map(({ content }) => content)
      .join();
    for (const each of words.filter(({ by }) => by === device)) {
      if (kept.includes(each.word)) each.isOnlySent = true;
      else each.lost = true;
    }
    isWiped = true;
  };

  async function act({ who, which, what, ms }: Action): Promise<void> {
    const device = devices[who % devices.length]!;
    const db = device.db();
    const { faults } = device.page();
    const all = await db.getAllEntries(true);
    const live = all.filter(({ deletedAt }) => !deletedAt);
    const entry = live[which % live.length];
    const trashed = all.filter(({ deletedAt }) => deletedAt)[0];
    const word = `word${words.length};`;

    if (what === "new" || (what === "write" && !entry)) {
      note(device, await db.createEntry({ title: "Day", content: word, tags: ["sea"] }), word);
    } else if (what === "write" && entry) {
      const content = `${entry.content} ${word}`;
      note(device, await db.updateEntry(entry.id, { content }, entry.updatedAt), word);
    } else if (what === "photo" && entry) {
      const name = `photo${photos.length}.png`;
      photos.push(name);
      await device.attach(name);
      const media = [
        ...(entry.media ?? []),
        { type: "image" as const, path: `media/${name}`, name, mime: "image/png" },
      ];
      note(device, await db.updateEntry(entry.id, { media }, entry.updatedAt));
    } else if (what === "trash" && entry) {
      await db.deleteEntry(entry.id, entry.updatedAt);
      note(device, await db.getEntry(entry.id));
    } else if (what === "untrash" && trashed) {
      note(device, await db.updateEntry(trashed.id, { deletedAt: null }, trashed.updatedAt));
    } else if (what === "mood" && entry) {
      note(device, await db.updateEntry(entry.id, { mood: "calm" }, entry.updatedAt));
    } else if (what === "unmood" && entry) {
      note(device, await db.updateEntry(entry.id, { mood: undefined }, entry.updatedAt));
    } else if (what === "tag" && entry) {
      note(device, await db.updateEntry(entry.id, { tags: ["sea", "wind"] }, entry.updatedAt));
    } else if (what === "rename") await db.renameTag("sea", `sea${which}`);
    else if (what === "meet") device.meet();
    else if (what === "sync") await device.engine().runICloudSync("test");
    else if (what === "begin") running.push(device.engine().runICloudSync("test"));
    else if (what === "syncAll")
      await Promise.all(devices.map((each) => each.engine().runICloudSync("test")));
    else if (what === "die") {
      running.push(device.engine().runICloudSync("test"));
      for (let i = 0; i < which * 5; i++) await settle();
      await device.die();
    } else if (what === "tear") {
      // Without a check file, two half files look like another password's.
      if (isMetaLost && torn > 0) return;
      torn++;
      device.page().line.tears = "closed";
      await device.engine().runICloudSync("test");
      await device.die();
    } else if (what === "offline") Object.assign(faults, { nullReads: true, refusedWrites: true });
    else if (what === "emptyListings" || what === "nullReads") faults[what] = true;
    else if (what === "heal") {
      Object.assign(faults, { emptyListings: false, nullReads: false, refusedWrites: false });
      device.space.refuseWrites = false;
    } else if (what === "full") device.space.refuseWrites = true;
    else if (what === "backUp") backups.set(device, await device.backUp());
    else if (what === "restore") {
      const backup = backups.get(device);
      if (!backup || device.space.refuseWrites) return;
      // A new stamp for a renamed tag is up to a second late: in the same second nobody can tell what came first.
      pass(1000);
      loseUnsent(device, all);
      await device.restore(backup);
      const { restoredAt } = stateOf(device);
      // Who joins later with an old backup takes the newer texts.
      if (!restoredAt) restored.clear();
      else for (const entry of backup.entries) restored.set(entry.id, { entry, by: device, at: restoredAt });
    } else if (what === "damage") {
      if (device.space.refuseWrites) return;
      loseUnsent(device, all);
      forgetRestored(device);
      await device.disk.write(ENTRIES_PATH, "[{");
      await device.die();
    } else if (what === "reset") {
      await device.engine().resetICloudSyncData();
      isWiped = true;
    } else if (what === "beginReset") {
      isWiped = true;
      running.push(device.engine().resetICloudSyncData());
    } else if (what === "dieInReset" || what === "tearMarker") {
      // Everybody else is at it meanwhile.
      if (what === "tearMarker") device.page().line.tears = "control";
      running.push(device.engine().resetICloudSyncData());
      const others = devices.filter((other) => other !== device);
      for (let i = 0; i < which * 8; i++) {
        if (i % 4 === 0) running.push(others[i % others.length]!.engine().runICloudSync("test"));
        await settle();
      }
      await device.die();
      isWiped = true;
    } else if (what === "newPassword") {
      // An empty container without a check file would take the new password for its own.
      if (isMetaLost) return;
      const before = passwords.get(device) ?? "secret";
      passwords.set(device, `secret${which}`);
      await device.engine().takeNewPassword(`secret${which}`, before);
    } else if (what === "newPhone") {
      // Both are used from now on. Until somebody types the password there, the new one only keeps what is written.
      if (devices.length > count || !device.engine().isICloudSyncEnabled()) return;
      const phone = await setUpFrom(device, container, "new phone");
      const password = passwords.get(device);
      if (password) passwords.set(phone, password);
      devices.push(phone);
    } else if (what === "logIn") await logIn(device);
    else if (what === "tearMeta") {
      if (passwords.size > 0 || torn > 1) return;
      isMetaLost = true;
      // The check file is lost, and whoever writes it anew dies.
      device.folder.delete("meta.json");
      forgetRestored(device);
      await device.engine().disableICloudSync();
      device.page().line.tears = "control";
      await device.engine().enableICloudSync("secret");
      await device.die();
    } else if (what === "clock") {
      device.clock.offset = (which - 2) * HOUR_MS + who * 13;
      hasWrongClock = true;
    } else if (what === "offOn") {
      forgetRestored(device);
      await device.engine().disableICloudSync();
      pass(ms);
      // In an empty folder, a password that only the new phone has would begin another container.
      if (devices.indexOf(device) >= count) device.meet();
      await join(device);
    } else if (what === "emptied") {
      forgetRestored(device);
      await device.loseRecords();
    }
  }

  async function quietRounds(count: number): Promise<void> {
    for (let round = 0; round < count; round++) {
      for (const device of devices) {
        device.meet();
        await device.sync();
        device.meet();
        pass(1000);
      }
    }
  }

  for (const device of devices) {
    pass(7);
    expect(await join(device)).toEqual({ success: true });
  }
  // An entry that all of them have.
  note(devices[0]!, await devices[0]!.db().createEntry({ title: "Day", content: "Morning." }));
  await quietRounds(2);
  for (const action of actions) {
    pass(action.ms);
    try {
      await act(action);
    } catch (error) {
      // A cycle was quicker.
      if (error instanceof EntryChangedError) continue;
      if ((error as Error).message !== "The device is full") throw error;
      // It may go out all the same, with the next write.
      const device = devices[action.who % devices.length]!;
      for (const entry of await device.db().getAllEntries(true)) {
        if (!makers.has(`${entry.id} ${entry.updatedAt}`)) claim(device, entry);
      }
    }
  }

  await Promise.all(running);
  for (const device of devices) {
    await logIn(device);
    const faults = { emptyListings: false, nullReads: false, refusedWrites: false };
    Object.assign(device.page().faults, faults);
    device.space.refuseWrites = false;
    for (let tries = 6; tries > 0 && !device.engine().isICloudSyncEnabled(); tries--) {
      // A page that died in a reset keeps others waiting: for ten minutes before and after it, by a wrong clock.
      pass(600_001);
      // A password that was changed while sync was off is known to nobody.
      if (tries === 3) passwords.delete(device);
      await join(device);
    }
  }
  // Switching on begins a cycle that nobody waits for.
  for (const device of devices) {
    const isAtIt = () => {
      const { syncing, lastSyncAt } = device.engine().getICloudSyncStatus();
      return syncing || !lastSyncAt;
    };
    for (let left = 5000; left > 0 && isAtIt(); left--) await settle();
  }
  // A new phone waits for the end of a reset before it takes part again, also where another clock is hours ahead.
  pass(devices.length > count ? 5 * HOUR_MS : 400_000);
  await quietRounds(5);
  // That password went with the sync of the old phone: it is set back.
  const isShutOut = (device: SyncedDevice) =>
    device.engine().getICloudSyncStatus().error === "PASSWORD_MISMATCH";
  for (const device of devices.slice(count).filter(isShutOut)) {
    passwords.delete(device);
    await logIn(device);
    await quietRounds(5);
  }
  if (isVoid) return;

  const [first, ...others] = await Promise.all(devices.map(journalOf));
  for (const other of others) expect(other).toEqual(first);
  const text = JSON.stringify(first);
  // A reset by a slow clock dates itself before a text whose last copy it took out.
  const isTakenOut = hasWrongClock && container.reset.at !== "";
  const lost = words.filter(
    ({ word, stamp, lost, isOnlySent }) =>
      !lost && !(isOnlySent && isTakenOut) && stamp > container.reset.at && !text.includes(word),
  );
  expect(lost.map(({ word, by }) => `${word} by ${by.name}`)).toEqual([]);
  // Clocks that differ can't tell what was written before a restore, nor which restore was the later one.
  for (const { entry, at } of hasWrongClock ? [] : restored.values()) {
    // A reset that ended later has wiped it, also one that had begun before.
    if (at <= container.reset.at) continue;
    const now = first?.find(({ id }) => id === entry.id);
    expect([now?.content, !now?.deletedAt]).toEqual([entry.content, !entry.deletedAt]);
  }
  for (const entry of first ?? []) {
    if (!isWiped) expect(entry.updatedAt! >= (latest.get(entry.id!) ?? "")).toBe(true);
    if ("deletedAt" in entry) continue;
    for (const photo of entry.media) {
      const owners = await Promise.all(devices.map((device) => device.hasPhoto(photo)));
      if (owners.includes(true)) expect(owners, photo).not.toContain(false);
    }
  }
  const before = container.calls.writes.length;
  for (const device of devices) await device.engine().runICloudSync("quiet");
  expect(container.calls.writes.slice(before)).toEqual([]);
}

/** More of them now and then: SYNC_RUNS=5000. A run that hangs has failed. */
const { SYNC_RUNS } = process.env;
const RUNS = {
  numRuns: Number(SYNC_RUNS ?? 40),
  timeout: 30_000,
  ...(SYNC_RUNS && { interruptAfterTimeLimit: HOUR_MS }),
};
/** A second try has other luck, and would hide what the first has found. */
const TEST = { retry: 0, ...(SYNC_RUNS && { timeout: HOUR_MS }) };

test(
  "whatever happens on two to five devices, they end with the same journal and every text",
  TEST,
  async () => {
    await fc.assert(
      fc.asyncProperty(
        fc.integer({ min: 2, max: 5 }),
        fc.boolean(),
        fc.array(fc.nat(6), { minLength: 1, maxLength: 12 }),
        fc.array(action, { minLength: 5, maxLength: 40, size: "max" }),
        play,
      ),
      RUNS,
    );
  },
);

test("folders that meet late lose no text", TEST, async () => {
  await fc.assert(
    fc.asyncProperty(
      fc.integer({ min: 2, max: 3 }),
      fc.constant(true),
      fc.array(fc.nat(2), { minLength: 1, maxLength: 3 }),
      fc.array(usualAction, { minLength: 5, maxLength: 20, size: "max" }),
      play,
    ),
    RUNS,
  );
});

test("a thousand entries with a photo each go through once; after that a cycle is quiet", async () => {
  const container = createContainer();
  const [phone, desktop] = [createSyncedDevice(container, "phone"), createSyncedDevice(container, "desktop")];
  for (let i = 0; i < 1000; i++) await phone.attach(`photo${i}.png`);
  await phone.restore({
    entries: Array.from({ length: 1000 }, (_, i) => ({
      id: `entry${i}`,
      title: "A secret day",
      content: `Nobody but me reads this: ${i}`,
      tags: [],
      media: [{ type: "image", path: `media/photo${i}.png`, name: "beach.png", mime: "image/png" }],
      createdAt: new Date(i * 86_400_000).toISOString(),
      updatedAt: new Date(i * 86_400_000).toISOString(),
    })),
    media: (await phone.backUp()).media,
  });
  const cycle = async (device: SyncedDevice) => {
    Object.assign(container.calls, { lists: 0, reads: [], writes: [] });
    await device.engine().runICloudSync("test");
    const { lists, reads, writes } = container.calls;
    const sorts = (names: string[], sort: string) => names.filter((name) => name.startsWith(sort));
    return { lists, reads, writes, of: sorts };
  };
  await phone.engine().enableICloudSync("secret");
  await vi.waitFor(() => expect(phone.engine().getICloudSyncStatus().lastSyncAt).toBeDefined(), 60_000);
  expect(container.calls.writes.filter((name) => /^(entries|media)/.test(name))).toHaveLength(2000);

  const second = await cycle(phone);
  expect([second.of(second.reads, "entries/").length, second.of(second.writes, "").length]).toEqual([
    1000, 0,
  ]);
  const quiet = { lists: 2, reads: ["meta.json", "reset.json"], writes: [] };
  expect(await cycle(phone)).toMatchObject(quiet);

  await desktop.engine().enableICloudSync("secret");
  await vi.waitFor(() => expect(desktop.engine().getICloudSyncStatus().lastSyncAt).toBeDefined(), 60_000);
  expect(await journalOf(desktop)).toEqual(await journalOf(phone));
  expect(await desktop.hasPhoto("photo999.png")).toBe(true);
  await cycle(desktop);
  expect(await cycle(desktop)).toMatchObject(quiet);

  for (const [name, { data }] of container.files) {
    const text = Buffer.from(data, "base64").toString("latin1");
    expect(text, name).not.toMatch(/secret|Nobody|beach|picture/);
  }
});
