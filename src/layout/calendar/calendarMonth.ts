import type { JournalEntry } from "#/journal/entry";
import { localDayKey } from "#/lib/dates";
import { type MoodGroup, moodGroup } from "./moodGroup";

/** What a day's square shows: the group of its newest mood, or just that something was written. */
export type DayMark = MoodGroup | "written";

/** The marks of all days with entries, by day key. An entry lies on the UTC date of its text. */
export function markDays(entries: readonly Pick<JournalEntry, "createdAt" | "mood">[]): Map<string, DayMark> {
  const marks = new Map<string, DayMark>();
  for (const { createdAt, mood } of entries) {
    const [key = ""] = createdAt.split("T");
    if ((marks.get(key) ?? "written") === "written") {
      marks.set(key, mood ? (moodGroup(mood) ?? "neutral") : "written");
    }
  }
  return marks;
}

export interface CalendarDay {
  date: Date;
  key: string;
}

/** The days of a month, and how many cells of the first week, Monday to Sunday, lie before them. */
export function daysOfMonth(month: Date): { leading: number; days: CalendarDay[] } {
  const year = month.getFullYear();
  const index = month.getMonth();
  const count = new Date(year, index + 1, 0).getDate();
  return {
    leading: (new Date(year, index, 1).getDay() + 6) % 7,
    days: Array.from({ length: count }, (_, i) => {
      const date = new Date(year, index, i + 1);
      return { date, key: localDayKey(date) };
    }),
  };
}
