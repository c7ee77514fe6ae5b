import type { JournalEntry } from "./entry";
import { parseEntryContent } from "./entryContent";

export type Dated = Pick<JournalEntry, "createdAt"> & Partial<Pick<JournalEntry, "content">>;

const DAY_MS = 86_400_000;

/**
 * Where an entry lies on this device's calendar. A weekly reflection is stored at midnight UTC of its Sunday,
 * which is still Saturday in America: it lies on the day that its date names, in every time zone.
 */
export function entryDate({ createdAt, content }: Dated): Date {
  const time = new Date(createdAt);
  if (time.getTime() % DAY_MS !== 0 || parseEntryContent(content).form !== "weekly") return time;
  return new Date(time.getUTCFullYear(), time.getUTCMonth(), time.getUTCDate());
}
