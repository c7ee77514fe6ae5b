/** Days are calendar days of the device, never spans of 24 hours: the clocks change twice a year. */

const twoDigits = (n: number) => String(n).padStart(2, "0");

export function localDayKey(date: Date): string {
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** Local midnight of a "YYYY-MM-DD" text. */
export function dayFromKey(key: string): Date {
  const [year = NaN, month = NaN, day = NaN] = key.split("-").map(Number);
  return new Date(year, month - 1, day);
}

export function startOfDay(date: Date): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate());
}

export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

/** How many calendar days lie between two moments; negative when `to` is the earlier day. */
export function calendarDaysBetween(from: Date, to: Date): number {
  const dayNumber = (date: Date) =>
    Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;
  return dayNumber(to) - dayNumber(from);
}

export function monthKey(date: Date): string {
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}`;
}

/** Weeks run from Sunday to Saturday; week 1 holds 1 January. */
export function weekKey(date: Date): string {
  const newYear = new Date(date.getFullYear(), 0, 1);
  const week = Math.ceil((calendarDaysBetween(newYear, date) + newYear.getDay() + 1) / 7);
  return `${date.getFullYear()}-W${twoDigits(week)}`;
}

export function weekStart(date: Date): string {
  return localDayKey(addDays(startOfDay(date), -date.getDay()));
}

export function previousWeekStart(start: string): string {
  return localDayKey(addDays(dayFromKey(start), -7));
}

export interface PeriodInfo {
  month: string;
  week: string;
  weekStart: string;
}

export function currentPeriodInfo(now = new Date()): PeriodInfo {
  return { month: monthKey(now), week: weekKey(now), weekStart: weekStart(now) };
}
