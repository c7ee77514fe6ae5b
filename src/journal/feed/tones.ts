import { type JournalEntry, type Mood, MOODS } from "../entry";
import type { EntryContent } from "../entryContent";

/**
 * The colour of an entry; feed.css holds the pairs of colours, every surface, ring and dot is mixed from them.
 * "memory" is a day of last year without a mood, "other" a mood of another version.
 */
export type Tone = Mood | "quillaby" | "weekly" | "monthly" | "memory" | "other";

export const readMood = ({ mood }: Pick<JournalEntry, "mood">): Mood | undefined =>
  MOODS.find((known) => known === mood);

/** A form has a colour of its own; a free text takes that of its mood. */
export const toneOf = (form: EntryContent["form"], mood: Mood | undefined): Tone | undefined =>
  form === "free" ? mood : form;

/** Every mood of an entry has a dot, also one that isn't ours. */
export const dotTone = (entry: JournalEntry): Tone | undefined =>
  readMood(entry) ?? (entry.mood ? "other" : undefined);
