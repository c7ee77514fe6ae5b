import type { JournalEntry } from "#/journal/entry";
import { readStoredJson, removeStored } from "#/lib/storage";
import type { FileStore } from "#/platform/fileStore";
import { createEntriesFile } from "./entriesFile";
import { createListStore, type ListFile } from "./listStore";
import { isPictureFile } from "./pictureFiles";
import { readEntries } from "./readEntry";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";

export const ENTRIES_PATH = "store/entries.json";

/** All entries in one list, mirrored to one file and those of their pictures. */
export const createEntriesStore = (
  files: FileStore,
  rules: Pick<ListFile<JournalEntry>, "ready" | "mayChange"> = {},
) =>
  createListStore<JournalEntry>(files, {
    name: "entries",
    ...createEntriesFile(files),
    owns: isPictureFile,
    tidy: withoutDuplicates,
    before: {
      read: legacyEntries,
      moved: (count) => {
        removeStored(MOBILE_STORAGE_KEYS.entries);
        console.info(`Migrated ${count} entries from localStorage to ${ENTRIES_PATH}`);
      },
    },
    ...rules,
  });

function legacyEntries(): JournalEntry[] {
  const stored = readStoredJson<unknown>(MOBILE_STORAGE_KEYS.entries, []);
  return Array.isArray(stored) ? readEntries(stored) : [];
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
