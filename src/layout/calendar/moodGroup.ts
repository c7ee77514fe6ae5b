import type { Mood } from "#/journal/entry";

/** Nine moods are three colours in every calendar and list. */
export type MoodGroup = "happy" | "neutral" | "sad";

const GROUPS: Record<Mood, MoodGroup> = {
  happy: "happy",
  excited: "happy",
  grateful: "happy",
  calm: "neutral",
  neutral: "neutral",
  tired: "neutral",
  sad: "sad",
  angry: "sad",
  anxious: "sad",
};

/** Nothing for a mood that isn't ours. */
export const moodGroup = (mood: string): MoodGroup | undefined =>
  Object.hasOwn(GROUPS, mood) ? GROUPS[mood as Mood] : undefined;
