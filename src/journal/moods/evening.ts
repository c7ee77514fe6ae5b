import { startOfDay } from "#/lib/dates";
import type { TimeOfDay } from "#/settings/record";

const EVENING_BEGINS = 17;
/** A late evening goes on after midnight. */
const NIGHT_ENDS = 4;

/** When the evening's questions can be answered: past days always, today and later from 17:00 to 3:59. */
export function isEveningTime(entryDate: Date, now = new Date()): boolean {
  if (startOfDay(entryDate) < startOfDay(now)) return true;
  return now.getHours() >= EVENING_BEGINS || now.getHours() < NIGHT_ENDS;
}

export const isOptionalQuestionLocked = (
  question: { timeOfDay?: TimeOfDay },
  entryDate: Date,
  now = new Date(),
): boolean => question.timeOfDay === "evening" && !isEveningTime(entryDate, now);
