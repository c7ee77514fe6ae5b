import { createRequiredContext } from "#/lib/createRequiredContext";
import type { JournalEntry } from "../entry";

export type NewEntry = Partial<Omit<JournalEntry, "deletedAt">>;

export interface EntriesValue {
  /** What isn't in the trash, the latest `entryDate` first. */
  entries: JournalEntry[];
  /** True until the first load has ended, and during every `loadEntries`. */
  loading: boolean;
  error: string | null;
  /** The file of the entries held no list: it is kept, and the journal goes on without it. */
  isDamaged?: boolean;
  loadEntries: () => Promise<void>;
  createEntry: (entry: NewEntry) => Promise<JournalEntry>;
  /**
   * Nothing when there is no such entry. With the stamp that the writer knows, a record that somebody else
   * has written since stays as it is: then this rejects with an `EntryChangedError`.
   */
  updateEntry: (
    id: string,
    patch: Partial<JournalEntry>,
    knownStamp?: string,
  ) => Promise<JournalEntry | null>;
  /** Moves the entry into the trash. */
  deleteEntry: (id: string, knownStamp?: string) => Promise<void>;
  searchEntries: (query: string) => Promise<void>;
}

export const [EntriesContext, useEntries] = createRequiredContext<EntriesValue>(
  "useEntries must be used within an EntriesProvider",
);
