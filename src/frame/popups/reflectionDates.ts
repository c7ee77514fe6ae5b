import { addDays, monthKey, weekKey, weekStart } from "#/lib/dates";

/** The days on which a look back is offered, and the period it is about. */

export const isLastDayOfMonth = (now = new Date()): boolean => addDays(now, 1).getDate() === 1;

export const isFirstDayOfMonth = (now = new Date()): boolean => now.getDate() === 1;

export const isSunday = (now = new Date()): boolean => now.getDay() === 0;

export const currentMonthKey = (now = new Date()): string => monthKey(now);

export const previousMonthKey = (now = new Date()): string =>
  monthKey(new Date(now.getFullYear(), now.getMonth() - 1, 1));

export const currentWeekInfo = (now = new Date()): { week: string; weekStart: string } => ({
  week: weekKey(now),
  weekStart: weekStart(now),
});
