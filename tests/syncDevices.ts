import { vi } from "vitest";
import type { UserProfile } from "#/account/profileSync";
import type { ICloudBridge } from "#/bridge/contract/backup";
import type { EntriesBridge, FilesBridge } from "#/bridge/contract/journal";
import { restoreLocalStorage } from "#/bridge/backup/restoreLocalStorage";
import { createEntriesBridge } from "#/bridge/entries";
import { createEntriesStore, ENTRIES_PATH } from "#/bridge/entriesStore";
import type { JournalEntry } from "#/journal/entry";
import { bytesToBase64 } from "#/lib/bytes";
import { inTurnAcrossWindows } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";
import type { SyncDevice } from "#/sync/icloud/device";
import { createSyncEngine } from "#/sync/icloud/engine";
import { createMemoryFiles } from "./memoryFiles";

const soon = () => new Promise((resolve) => setImmediate(resolve));

interface Line {
  isAlive: boolean;
  /** The page dies in the middle of its next write of such a file. */
  tears?: "closed" | "control";
}

type Folder = Map<string, { data: string; time: number }>;

/**
 * The folder that all devices share. `pause` is how long a call takes, in turns of the event loop. With `isLate`
 * each device has a folder of its own, which takes and gives everything at once, and meets the others later.
 */
export function createContainer(pause: () => number = () => 0, isLate = false) {
  const files: Folder = new Map();
  let writes = 0;
  /** Reading a file and then writing it is one step: others wait until the reader's next call. */
  const readers = new Map<string, object>();
  const calls = { lists: 0, reads: [] as string[], writes: [] as string[] };

  /** The latest reset whose marker was once there whole: devices may have followed it. */
  const reset = { at: "" };

  const put = (name: string, data: string, folder = files) => {
    folder.set(name, { data, time: ++writes });
    if (name !== "reset.json") return;
    try {
      const { at } = JSON.parse(atob(data)) as { at: string };
      if (at > reset.at) reset.at = at;
    } catch {
      // Half a marker.
    }
  };

  /** A device's folder. `meet` is the moment at which its cloud has time for it. */
  function openFolder() {
    if (!isLate) return { folder: files, meet: () => undefined };
    const folder: Folder = new Map();
    const known = new Map<string, number | undefined>();
    const meet = () => {
      for (const name of new Set([...files.keys(), ...folder.keys()])) {
        const [there, here] = [files.get(name), folder.get(name)];
        const before = known.get(name);
        // Changed on both sides: the later write stays, and so does what one of them has deleted.
        const isOurs =
          there?.time === before || (here?.time !== before && here && here.time > (there?.time ?? 0));
        const [from, to] = isOurs ? [here, files] : [there, folder];
        if (from) to.set(name, from);
        else to.delete(name);
        known.set(name, from?.time);
      }
    };
    return { folder, meet };
  }

  /** One device's way to its folder, with what goes wrong on it. */
  function connect(line: Line, folder: Folder) {
    const faults = { emptyListings: false, nullReads: false, refusedWrites: false };
    const release = () => {
      for (const [name, reader] of readers) if (reader === line) readers.delete(name);
    };
    async function arrive(name?: string): Promise<void> {
      release();
      for (let left = pause(); left > 0; left--) await soon();
      while (!isLate && name !== undefined && readers.has(name)) await soon();
      if (!line.isAlive) throw new Error("The page is gone");
    }
    const icloud = {
      getStatus: async () => ({ available: true, containerReady: true }),
      syncList: async () => {
        await arrive();
        calls.lists++;
        if (faults.emptyListings) return [];
        return Array.from(folder, ([name, { time }]) => ({ name, modifiedTime: `t${time}` }));
      },
      syncRead: async (name: string) => {
        await arrive(name);
        calls.reads.push(name);
        // A listing that fails and a read that fails at once can't be told from an empty folder.
        if (faults.nullReads && !faults.emptyListings) return null;
        if (line.isAlive) readers.set(name, line);
        return folder.get(name)?.data ?? null;
      },
      syncWrite: async (name: string, data: string) => {
        const isReader = readers.get(name) === line;
        if (isReader) {
          if (!line.isAlive) throw new Error("The page is gone");
          release();
        } else await arrive(name);
        calls.writes.push(name);
        if (faults.refusedWrites) return false;
        if (line.tears === (name.endsWith(".json") ? "control" : "closed")) {
          line.isAlive = false;
          put(name, data.slice(0, 40), folder);
          throw new Error("The page is gone");
        }
        put(name, data, folder);
        return true;
      },
      syncDelete: async (name: string) => {
        await arrive(name);
        return folder.delete(name);
      },
    } as Partial<ICloudBridge> as ICloudBridge;
    return { icloud, faults, release };
  }
  return { files, calls, openFolder, connect, put, reset };
}

export type Container = ReturnType<typeof createContainer>;

/** A device with its journal, media and small records. Its page can die and be opened again. */
export function createSyncedDevice(
  container: Container,
  name: string,
  /** A journal that somebody else has opened, and what hears of the sync there. */
  opened?: { db: EntriesBridge; hear: (event: string) => void },
  /** A host's bridge stores one entry at a time. */
  isHost = false,
) {
  const { files: disk, state: space } = createMemoryFiles();
  const records = new Map<string, string>();
  const secrets = new Map<string, string>();
  const profile: { value: Partial<UserProfile> } = { value: {} };
  const clock = { offset: 0 };
  const { folder, meet } = container.openFolder();
  let holder: object | undefined;
  const now = () => vi.getMockedSystemTime()!.getTime();

  /** The store takes its times when it is called: then it is as late as this device believes. */
  const inItsTime = <T extends object>(target: T): T =>
    new Proxy(target, {
      get: (all, key) => {
        const call = Reflect.get(all, key) as unknown;
        if (typeof call !== "function") return call;
        return (...args: unknown[]) => {
          const real = now();
          vi.setSystemTime(real + clock.offset);
          try {
            return (call as (...args: unknown[]) => unknown)(...args);
          } finally {
            vi.setSystemTime(real);
          }
        };
      },
    });

  function openPage() {
    const line: Line = { isAlive: true };
    const { icloud, faults, release } = container.connect(line, folder);
    const alive = <T extends object>(target: T): T =>
      new Proxy(target, {
        get: (all, key) => {
          const call = Reflect.get(all, key) as unknown;
          if (typeof call !== "function") return call;
          return (...args: unknown[]) => {
            if (!line.isAlive) throw new Error("The page is gone");
            return (call as (...args: unknown[]) => unknown)(...args);
          };
        },
      });
    const db = opened?.db ?? inItsTime(createEntriesBridge(createEntriesStore(alive(disk) as FileStore)));
    if (isHost) delete db.replaceEntries;
    const files = alive({
      read: async (path: string) => {
        const bytes = await disk.read(path);
        if (!bytes) throw new Error(`No such file: ${path}`);
        return bytesToBase64(bytes);
      },
      saveExact: async (file: string, data: Uint8Array) => {
        await disk.write(`media/${file}`, data);
        return { path: `media/${file}` };
      },
    }) as Partial<FilesBridge> as FilesBridge;
    const told: string[] = [];
    const device: SyncDevice = {
      bridge: () => ({ db, files, icloud }),
      records: alive({
        read: (key: string) => records.get(key) ?? null,
        write: (key: string, text: string) => void records.set(key, text),
        remove: (key: string) => void records.delete(key),
      }),
      credentials: {
        read: async (key) => secrets.get(key),
        store: async (key, secret) => void secrets.set(key, secret),
        delete: async (key) => void secrets.delete(key),
      },
      now: () => now() + clock.offset,
      runAlone: async (task, takesOver) => {
        if (holder && !takesOver) return false;
        const mine = (holder = {});
        await task().finally(() => {
          if (holder === mine) holder = undefined;
        });
        return true;
      },
      tell: (event) => {
        told.push(event);
        opened?.hear(event);
        // A cycle begins or ends: it writes nothing more of what it has read.
        if (event === "quillaby:icloud-sync-status") release();
      },
      progress: { isHeard: () => false, totalXP: async () => 0, raiseTotalXP: async () => false },
      profile: {
        read: async () => ({
          userName: "",
          avatarUrl: null,
          avatarConfig: null,
          usePixelAvatar: false,
          ...profile.value,
        }),
        apply: async (value) => void (profile.value = value),
      },
      season: { identity: async () => null, score: async () => 0 },
    };
    const engine = createSyncEngine(device);
    const releasing: Partial<typeof engine> = {
      enableICloudSync: (password) => engine.enableICloudSync(password).finally(release),
      resetICloudSyncData: () => engine.resetICloudSyncData().finally(release),
    };
    return { line, db, icloud, faults, release, told, engine: { ...engine, ...releasing } };
  }

  let page = openPage();
  const synced = {
    name,
    disk,
    /** With `refuseWrites` the device is full: the journal's changes stay in the page's memory. */
    space,
    records,
    secrets,
    profile,
    clock,
    folder,
    meet,
    page: () => page,
    db: () => page.db,
    engine: () => page.engine,

    async sync(): Promise<void> {
      await page.engine.runICloudSync("test");
      // One that was at it knew less.
      while (page.engine.getICloudSyncStatus().syncing) {
        await soon();
        await page.engine.runICloudSync("test");
      }
    },

    /** The page ends at once. Half a file may be left of what it was writing. */
    async die(): Promise<void> {
      page.line.isAlive = false;
      page.release();
      holder = undefined;
      for (let i = 0; i < 20; i++) await soon();
      page = openPage();
    },
    /** The phone empties its local storage. Of the sync, the copy of the small values keeps one. */
    async loseRecords(): Promise<void> {
      const mark = records.get("qb_icloud_on");
      records.clear();
      if (mark !== undefined) records.set("qb_icloud_on", mark);
      await synced.die();
    },
    async attach(photo: string): Promise<void> {
      await disk.write(`media/${photo}`, new TextEncoder().encode(`picture ${photo}`));
    },
    hasPhoto: async (photo: string) => (await disk.read(`media/${photo}`)) !== undefined,

    async backUp() {
      const media = await Promise.all(
        (await disk.list("media")).map(async (file) => [file, await disk.read(`media/${file}`)] as const),
      );
      return { entries: await page.db.getAllEntries(true), media };
    },
    /** As a restore does it: the journal whole, then the small values, then the page anew. */
    async restore({
      entries,
      media,
    }: {
      entries: JournalEntry[];
      media: (readonly [string, Uint8Array?])[];
    }) {
      await disk.removeFolder("media");
      for (const [file, bytes] of media) if (bytes) await disk.write(`media/${file}`, bytes);
      records.delete("qb_icloud_sync_turn");
      await inTurnAcrossWindows("entries", async () => {
        await disk.write(ENTRIES_PATH, JSON.stringify(entries));
        localStorage.clear();
        for (const [key, text] of records) localStorage.setItem(key, text);
        inItsTime({ restoreLocalStorage }).restoreLocalStorage({});
        records.clear();
        for (let i = 0; i < localStorage.length; i++) {
          const key = localStorage.key(i)!;
          records.set(key, localStorage.getItem(key)!);
        }
      });
      await synced.die();
    },
  };
  return synced;
}

export type SyncedDevice = ReturnType<typeof createSyncedDevice>;

/** A new phone that is set up from the backup of another one. The keys of the sync aren't in that. */
export async function setUpFrom(other: SyncedDevice, container: Container, name: string) {
  const phone = createSyncedDevice(container, name);
  const { entries, media } = await other.backUp();
  for (const [file, bytes] of media) if (bytes) await phone.disk.write(`media/${file}`, bytes);
  await phone.disk.write(ENTRIES_PATH, JSON.stringify(entries));
  for (const [key, text] of other.records) phone.records.set(key, text);
  phone.profile.value = other.profile.value;
  await phone.die();
  return phone;
}
