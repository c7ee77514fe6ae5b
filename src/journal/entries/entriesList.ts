import { api } from "#/bridge/api";
import type { EntriesBridge } from "#/bridge/contract/journal";
import { EntryChangedError, isKnown } from "#/bridge/entryChanged";
import { readEntries } from "#/bridge/readEntry";
import { confirmDamage, noteDamage } from "#/lib/damageNote";
import { sendWindowEvent } from "#/lib/events";
import { betaTracking } from "#/lib/usageFlags";
import { normalizeCoverImage } from "../covers/coverImage";
import type { JournalEntry } from "../entry";
import { entryDate } from "../entryDate";
import type { EntriesValue } from "./context";

export type EntriesState = Pick<EntriesValue, "entries" | "loading" | "error" | "isDamaged">;

/** What the journal tells of an entry that was written. */
export interface WrittenEntry {
  entry: JournalEntry;
  isNew: boolean;
}

const CLOSED: EntriesState = { entries: [], loading: true, error: null, isDamaged: false };

const DAMAGE_KEY = "qb_entries_damage";

/**
 * The journal's list in memory and the only way to change an entry. It lives outside the views: a save may
 * end after the journal was locked, or after it was opened again.
 */
export function createEntriesList(db: () => EntriesBridge) {
  let state = CLOSED;
  let isOpen = false;
  /** Answered changes. A list that was asked for before one of them may lack it. */
  let changes = 0;
  let asked = 0;
  let shown = 0;
  const listeners = new Set<() => void>();
  const writtenListeners = new Map<string, (written: WrittenEntry) => void>();
  let aroundDeletion = (_id: string, deleteIt: () => Promise<void>) => deleteIt();

  function set(patch: Partial<EntriesState>): void {
    if (!isOpen) return;
    state = { ...state, ...patch };
    for (const listener of listeners) listener();
  }

  /** Shows the newest list and answers it, in a closed journal too. */
  async function reload(): Promise<JournalEntry[]> {
    for (;;) {
      const turn = ++asked;
      const before = changes;
      const entries = newestFirst(readEntries((await db().getAllEntries()) ?? []));
      if (changes !== before) continue;
      if (turn > shown) {
        shown = turn;
        // Looking again costs the views nothing when there is nothing new.
        if (!isSameList(entries, state.entries)) set({ entries });
      }
      return entries;
    }
  }

  async function loadEntries(): Promise<void> {
    set({ loading: true });
    try {
      await reload();
      const isDamaged = (await db().getCondition?.()) === "damaged";
      set({ error: null, isDamaged: noteDamage(DAMAGE_KEY, isDamaged) });
    } catch (error) {
      console.error("Failed to load entries", error);
      set({ error: "Failed to load entries" });
    } finally {
      set({ loading: false });
    }
  }

  /** Puts a stored record into the list, in the place of the one with its id. */
  function put(entry: JournalEntry): void {
    changes++;
    const others = state.entries.filter(({ id }) => id !== entry.id);
    set({ entries: newestFirst([...readEntries([entry]), ...others]) });
  }

  /** Whatever goes wrong there, the entry is stored. */
  function tellWritten(written: WrittenEntry): void {
    for (const listener of writtenListeners.values()) {
      try {
        listener(written);
      } catch (error) {
        console.error("A listener to written entries failed:", error);
      }
    }
  }

  /** A host's bridge takes no stamp: there, looking directly before is the best that can be had. */
  async function refuseIfChanged(id: string, knownStamp: string | undefined): Promise<void> {
    if (knownStamp === undefined) return;
    const entry = await db().getEntry(id);
    if (entry && !isKnown(entry, knownStamp)) throw new EntryChangedError(entry);
  }

  const list = {
    getState: () => state,
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },

    /**
     * Hears of each entry once it is stored. The listener stays until another takes its name: a save may end
     * behind the lock screen.
     */
    hearWritten(name: string, listener: (written: WrittenEntry) => void): void {
      writtenListeners.set(name, listener);
    },

    /** Starts with each unlock. The answer closes the list again. */
    open(): () => void {
      isOpen = true;
      void loadEntries();
      return () => {
        set(CLOSED);
        isOpen = false;
      };
    },

    /** Saves of an entry have to make way for its deletion. */
    guardDeletion(guard: typeof aroundDeletion): void {
      const inner = aroundDeletion;
      aroundDeletion = (id, deleteIt) => guard(id, () => inner(id, deleteIt));
    },

    reload,
    loadEntries,

    /** Somebody has read that entries are missing. */
    confirmDamage(): void {
      confirmDamage(DAMAGE_KEY);
      set({ isDamaged: false });
    },

    createEntry: async (entry) => {
      try {
        const coverImage = normalizeCoverImage(entry.media, entry.content, entry.coverImage);
        const created = await db().createEntry({ ...entry, coverImage });
        sendWindowEvent("quillaby:entry-changed");
        put(created);
        tellWritten({ entry: created, isNew: true });
        return created;
      } catch (error) {
        console.error("Error creating entry:", error);
        throw error;
      }
    },

    updateEntry: async (id, patch, knownStamp?: string) => {
      try {
        const listed = state.entries.find((entry) => entry.id === id);
        const changed = { ...patch };
        // An entry that isn't listed, one of the trash for instance, keeps its cover unless all is given.
        if (listed || ("media" in patch && "content" in patch)) {
          const { media, content, coverImage } = { ...listed, ...patch };
          changed.coverImage = normalizeCoverImage(media, content, coverImage);
        }
        await refuseIfChanged(id, knownStamp);
        const updated = await db().updateEntry(id, changed, knownStamp);
        if (updated?.deletedAt) {
          changes++;
          set({ entries: state.entries.filter((entry) => entry.id !== id) });
        } else if (updated && state.entries.some((entry) => entry.id === id)) put(updated);
        else changes++;
        sendWindowEvent("quillaby:entry-changed");
        if (updated && !updated.deletedAt) tellWritten({ entry: updated, isNew: false });
        return updated;
      } catch (error) {
        if (!(error instanceof EntryChangedError)) console.error("Error updating entry:", error);
        throw error;
      }
    },

    deleteEntry: async (id, knownStamp?: string) => {
      try {
        await aroundDeletion(id, async () => {
          await refuseIfChanged(id, knownStamp);
          await db().deleteEntry(id, knownStamp);
          changes++;
          set({ entries: state.entries.filter((entry) => entry.id !== id) });
        });
        betaTracking.incrementDeletedEntries();
        sendWindowEvent("quillaby:entry-changed");
      } catch (error) {
        if (!(error instanceof EntryChangedError)) console.error("Error deleting entry:", error);
        throw error;
      }
    },

    searchEntries: async (query) => {
      if (!query.trim()) return loadEntries();
      try {
        set({ entries: newestFirst(readEntries((await db().searchEntries(query)) ?? [])) });
      } catch (error) {
        console.error("Error searching:", error);
      }
    },
  } satisfies Omit<EntriesValue, keyof EntriesState> & Record<string, unknown>;
  return list;
}

export type EntriesList = ReturnType<typeof createEntriesList>;

const isSameList = (a: JournalEntry[], b: JournalEntry[]): boolean =>
  a.length === b.length && a.every((entry, i) => entry === b[i]);

/** By the calendar, not by the stored texts: imported entries write their times in other ways. */
function newestFirst(entries: JournalEntry[]): JournalEntry[] {
  return entries
    .map((entry) => ({ entry, time: entryDate(entry).getTime() || 0 }))
    .sort((a, b) => b.time - a.time)
    .map(({ entry }) => entry);
}

/** The list of the open journal. */
export const entriesList = createEntriesList(() => api().db);
