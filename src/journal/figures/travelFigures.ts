import type { JournalEntry } from "../entry";

/** How far the entries' places lie from home, and in how many countries. */
export function travelFigures(entries: readonly JournalEntry[]) {
  const countries = new Set(entries.flatMap(({ country }) => country || []));
  const distances = entries.map(({ distanceFromHome = 0 }) => (distanceFromHome > 0 ? distanceFromHome : 0));
  return {
    totalDistance: distances.reduce((total, distance) => total + distance, 0),
    countriesCount: countries.size,
  };
}
