import { inTurnAcrossWindows } from "#/lib/queue";
import { readStoredJson } from "#/lib/storage";
import type { FileStore } from "#/platform/fileStore";
import { readTextFile } from "#/platform/files";
import type { JournalEntry } from "#/journal/entry";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";

export const ENTRIES_PATH = "store/entries.json";

/** Makes a new list of the present one. It may run again over a newer list, so it keeps its ids and times. */
export type EntriesChange<Answer> = (
  entries: JournalEntry[],
) => { entries: JournalEntry[]; answer: Answer } | { unchanged: Answer };

/**
 * All entries in one list, mirrored to one file. A change is answered once the file holds it. Several windows
 * may have the journal open: each change starts from the newest file, so no window erases another's work.
 */
export function createEntriesStore(files: FileStore) {
  let entries: JournalEntry[] = [];
  /** The revision of the file that `entries` was made from; nothing before the first read. */
  let knownRevision: number | undefined;
  /** Changes whose write failed: they stay in memory and go out with the next write. */
  let unwritten: EntriesChange<unknown>[] = [];

  async function readFile(): Promise<JournalEntry[] | undefined> {
    const text = await readTextFile(files, ENTRIES_PATH);
    if (text === undefined) return undefined;
    try {
      const stored: unknown = JSON.parse(text);
      if (Array.isArray(stored)) return stored as JournalEntry[];
    } catch {
      // No list either way.
    }
    await files.write(`store/entries.corrupt-${Date.now()}.json`, text);
    return undefined;
  }

  /** Brings the list up to date with the file and lays over it what a failed write left behind. */
  async function refresh(): Promise<void> {
    const revision = await files.revision(ENTRIES_PATH);
    if (revision === knownRevision) return;
    entries = (await readFile()) ?? legacyEntries();
    for (const change of unwritten) {
      const result = change(entries);
      if ("entries" in result) entries = withoutDuplicates(result.entries);
    }
    knownRevision = revision;
  }

  async function writeEntriesFile(): Promise<void> {
    const count = entries.length;
    try {
      await files.write(ENTRIES_PATH, JSON.stringify(entries));
    } catch (error) {
      const { name, message } = error as Error;
      console.error(`entries persist failed (${count} entries): ${name}: ${message}`);
      throw error;
    }
    unwritten = [];
    knownRevision = await files.revision(ENTRIES_PATH);
  }

  /** Entries from before the file existed move into it once. */
  async function migrate(): Promise<void> {
    const count = entries.length;
    if (count === 0 || (await files.revision(ENTRIES_PATH)) !== 0) return;
    try {
      await writeEntriesFile();
      localStorage.removeItem(MOBILE_STORAGE_KEYS.entries);
      console.info(`Migrated ${count} entries from localStorage to ${ENTRIES_PATH}`);
    } catch (error) {
      console.error("Entry migration to Filesystem failed:", (error as Error).message);
    }
  }

  const inTurn = <T>(task: () => Promise<T>) => inTurnAcrossWindows("entries", task);

  let loading: Promise<void> | undefined;
  /** Reads the file once. When it can't be read, this fails and the next call tries again. */
  function load(): Promise<void> {
    loading ??= inTurn(async () => {
      await refresh();
      await migrate();
    }).catch((error: unknown) => {
      loading = undefined;
      throw error;
    });
    return loading;
  }

  return {
    load,

    async getLoadedEntries(): Promise<JournalEntry[]> {
      await load();
      return entries;
    },

    async change<Answer>(apply: EntriesChange<Answer>): Promise<Answer> {
      await load();
      return inTurn(async () => {
        await refresh();
        const result = apply(entries);
        if ("unchanged" in result) return result.unchanged;
        entries = withoutDuplicates(result.entries);
        unwritten.push(apply);
        await writeEntriesFile();
        return result.answer;
      });
    },

    /** Forgets everything in memory, after the file was deleted. */
    forget(): void {
      entries = [];
      unwritten = [];
      knownRevision = 0;
    },
  };
}

function legacyEntries(): JournalEntry[] {
  const stored = readStoredJson<unknown>(MOBILE_STORAGE_KEYS.entries, []);
  return Array.isArray(stored) ? (stored as JournalEntry[]) : [];
}

/** One record for each id: the one with the later stamp, in the place of the first. */
export function withoutDuplicates(entries: JournalEntry[]): JournalEntry[] {
  const kept = new Map<string, JournalEntry>();
  for (const entry of entries) {
    const other = kept.get(entry.id);
    if (!other || (entry.updatedAt ?? "") >= (other.updatedAt ?? "")) kept.set(entry.id, entry);
  }
  return kept.size === entries.length ? entries : [...kept.values()];
}
