import type { JournalEntry } from "#/journal/entry";

/** The mood that a drawn avatar may wear: the newest entry's, if it has one. */
export function newestEntryMood(entries: readonly JournalEntry[]): string | undefined {
  let newest: JournalEntry | undefined;
  for (const entry of entries) {
    if (!newest || Date.parse(entry.createdAt) > Date.parse(newest.createdAt)) newest = entry;
  }
  return newest?.mood || undefined;
}
