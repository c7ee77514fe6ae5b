import { entryRoute } from "#/journal/entryContent";
import type { JournalEntry } from "#/journal/entry";
import { localDayKey } from "#/lib/dates";
import { onWindowEvent, sendWindowEvent } from "#/lib/events";
import { leaveFor } from "#/frame/leaveFor";

const ANSWER_MS = 10;

/**
 * Opens the newest entry of a day, or a new one on it. An open journal page is asked first: it may want
 * to save, and then goes there itself. Answers whether the jump went ahead.
 */
export async function jumpToCalendarDate(date: Date, entries: readonly JournalEntry[]): Promise<boolean> {
  const key = localDayKey(date);
  const entry = entries.find(({ createdAt }) => createdAt.startsWith(key));

  let proceed = true;
  const stopListening = onWindowEvent("navigationResponse", (answer) => {
    proceed = answer.proceed;
  });
  sendWindowEvent("requestNavigation", { type: "calendar", ...(entry && { entry }), date });
  await new Promise((resolve) => setTimeout(resolve, ANSWER_MS));
  stopListening();
  if (!proceed) return false;

  if (entry) await leaveFor(entryRoute(entry));
  else {
    const moment = new Date();
    moment.setFullYear(date.getFullYear(), date.getMonth(), date.getDate());
    moment.setMilliseconds(0);
    await leaveFor("/journal", { state: { selectedDate: moment.toISOString() } });
  }
  return true;
}
