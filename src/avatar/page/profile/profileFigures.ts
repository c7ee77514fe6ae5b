import type { JournalEntry } from "#/journal/entry";
import { countWords } from "#/journal/countWords";
import { parseEntryContent } from "#/journal/entryContent";
import { computeCurrentStreak } from "#/journal/figures/streaks";
import { travelFigures } from "#/journal/figures/travelFigures";
import type { GlobeEntry } from "../globe/globePoints";

export interface ProfileStats {
  totalEntries: number;
  currentStreak: number;
  totalWords: number;
  /** Kilometres */
  totalDistance: number;
  countriesCount: number;
}

export const computeProfileStats = (entries: readonly JournalEntry[], now = new Date()): ProfileStats => ({
  totalEntries: entries.length,
  currentStreak: computeCurrentStreak(entries, now),
  totalWords: entries.reduce((words, { content }) => words + wordsOf(content), 0),
  ...travelFigures(entries),
});

/** Of the gratitude form only the gratitude counts; everything else counts as it is stored. */
function wordsOf(stored: string): number {
  const content = parseEntryContent(stored);
  return countWords(content.form === "quillaby" ? content.data.gratitude.join(" ") : stored);
}

/** From 1000 km on in thousands: "12.3k". */
export function formatDistance(kilometres: number, locale: string): string {
  if (kilometres < 1000) return String(Math.round(kilometres));
  const digits = { minimumFractionDigits: 1, maximumFractionDigits: 1 };
  return `${(kilometres / 1000).toLocaleString(locale, digits)}k`;
}

const isCoordinate = (value: unknown): value is number => Number.isFinite(value) && value !== 0;

/** The entries that were written somewhere, in the order of the journal. */
export function globeEntries(
  entries: readonly JournalEntry[],
  texts: { untitled: string; unknownPlace: string },
): GlobeEntry[] {
  return entries.flatMap(({ id, title, locationName, latitude, longitude, createdAt, media }) => {
    if (!isCoordinate(latitude) || !isCoordinate(longitude)) return [];
    const picture = media?.find(({ type }) => type === "image");
    return {
      id,
      title: title || texts.untitled,
      locationName: locationName || texts.unknownPlace,
      latitude,
      longitude,
      createdAt,
      ...(picture && { imageUrl: picture.path }),
    };
  });
}
