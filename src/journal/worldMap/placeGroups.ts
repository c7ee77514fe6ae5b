import type { JournalEntry } from "../entry";

export type LocatedEntry = Pick<JournalEntry, "id" | "title" | "content" | "locationName" | "createdAt"> & {
  latitude: number;
  longitude: number;
};

export interface PlaceGroup {
  key: string;
  latitude: number;
  longitude: number;
  name: string;
  /** Newest first. */
  entries: LocatedEntry[];
}

export const hasPosition = (entry: JournalEntry): entry is JournalEntry & LocatedEntry =>
  Number.isFinite(entry.latitude) && Number.isFinite(entry.longitude);

/** Entries within some ten metres share a marker. */
export function groupByPlace(entries: LocatedEntry[]): PlaceGroup[] {
  const groups = new Map<string, PlaceGroup>();
  for (const entry of entries) {
    const { latitude, longitude, locationName } = entry;
    const key = `${latitude.toFixed(4)},${longitude.toFixed(4)}`;
    const group = groups.get(key);
    if (group) group.entries.push(entry);
    else groups.set(key, { key, latitude, longitude, name: locationName ?? "", entries: [entry] });
  }
  for (const { entries: list } of groups.values()) {
    list.sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  }
  return [...groups.values()];
}
