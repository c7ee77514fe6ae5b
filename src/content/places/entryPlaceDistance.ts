import type { JournalEntry } from "#/journal/entry";
import type { PlaceRecord } from "../place";
import { countryFromPlace, haversineDistanceKm, isLocated, isSameCountry } from "./distance";

export interface PlaceFigures {
  country?: string;
  distanceFromHome?: number;
}

/** A place read back from an entry has only its short name. */
type EntryPlace = Omit<PlaceRecord, "displayName"> & Partial<PlaceRecord>;

type StoredPlace = Pick<
  JournalEntry,
  "id" | "locationName" | "latitude" | "longitude" | "country" | "distanceFromHome"
>;

/**
 * Country and distance of an entry's place. Abroad the distance is the leg from the latest other located
 * entry. A place that wasn't changed since it was stored keeps its country and its distance.
 */
export function entryPlaceDistance(
  place: EntryPlace | null | undefined,
  home: PlaceRecord | null | undefined,
  entries: JournalEntry[],
  saved?: StoredPlace | null,
): PlaceFigures {
  if (!place) return {};
  const isUnchanged =
    saved?.latitude === place.latitude &&
    saved.longitude === place.longitude &&
    saved.locationName === place.name;
  const country = (isUnchanged && saved.country) || countryFromPlace(place.displayName || place.name);
  if (isUnchanged && saved.distanceFromHome !== undefined) {
    return { country, distanceFromHome: saved.distanceFromHome };
  }
  if (!home) return { country };
  const isAtHome = isSameCountry(country, home.country || home.displayName);
  const start = isAtHome ? home : (latestLocated(entries, saved?.id) ?? home);
  return { country, distanceFromHome: haversineDistanceKm(start, place) };
}

function latestLocated(entries: JournalEntry[], savedId: string | undefined) {
  let latest: (JournalEntry & { latitude: number; longitude: number }) | undefined;
  for (const entry of entries) {
    if (entry.id !== savedId && isLocated(entry) && (!latest || entry.createdAt > latest.createdAt))
      latest = entry;
  }
  return latest;
}
