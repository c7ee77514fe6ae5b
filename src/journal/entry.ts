import type { LinkedTrack } from "#/content/linkedTrack";

export const MOODS = [
  "happy",
  "excited",
  "grateful",
  "calm",
  "neutral",
  "tired",
  "sad",
  "angry",
  "anxious",
] as const;
export type Mood = (typeof MOODS)[number];

/** One attached picture or recording. `path` is where the bridge keeps the file. */
export interface EntryMediaItem {
  type: "image" | "audio";
  path: string;
  name: string;
  mime: string;
}

/** The one record of the journal: an entry, a reflection, or an item of the trash. */
export interface JournalEntry {
  id: string;
  title: string;
  /** HTML of the free form, or the JSON text of a structured form (see `parseEntryContent`). */
  content: string;
  mood?: Mood | (string & {});
  tags?: string[];
  media?: EntryMediaItem[];
  /** "media:<path>" or "content:<n>", the n-th picture of the text. */
  coverImage?: string | null;
  kestruneSnapshot?: { fastedHours: number; steps: number } | null;
  reflectionQuestionId?: number;
  locationName?: string;
  latitude?: number;
  longitude?: number;
  /** Kilometres. */
  distanceFromHome?: number;
  country?: string;
  spotifyTrack?: LinkedTrack;
  soundcloudTrack?: LinkedTrack;
  youtubeMusicTrack?: LinkedTrack;
  /** The day the entry belongs to, ISO 8601 in UTC: `entryDate` reads it. */
  createdAt: string;
  updatedAt: string;
  deletedAt?: string | null;
  /**
   * The last stamp that the entry got without being written, and when it had been written. Both say something
   * only as long as `updatedAt` is `to`: see `writtenAt`.
   */
  restamped?: { from: string; to: string };
}
