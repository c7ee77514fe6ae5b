/** Days are calendar days of the device, never spans of 24 hours: the clocks change twice a year. */

const twoDigits = (n: number) => (n < 10 ? `0${n}` : `${n}`);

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

/** The Sunday on which a "YYYY-Www" week begins; nothing for a text that names no week. */
export function weekStartOfKey(week: string): string | undefined {
  const [, year, number] = /^(\d{4})-W(\d\d)$/.exec(week)?.map(Number) ?? [];
  if (!year || !number) return undefined;
  const newYear = new Date(year, 0, 1);
  const start = addDays(newYear, 7 * (number - 1) - newYear.getDay());
  // The first week may begin in the old year, where its days have another key.
  return weekKey(start < newYear ? newYear : start) === week ? localDayKey(start) : undefined;
}

export const isMonthKey = (text: string): boolean => /^\d{4}-(0[1-9]|1[0-2])$/.test(text);

export const isDayKey = (text: string): boolean => {
  const day = dayFromKey(text);
  return !Number.isNaN(day.getTime()) && localDayKey(day) === text;
};

/** Local midnight of a month's last day. */
export function lastDayOfMonth(month: string): Date {
  const first = dayFromKey(`${month}-01`);
  return new Date(first.getFullYear(), first.getMonth() + 1, 0);
}

export function previousWeekStart(start: string): string {
  return localDayKey(addDays(dayFromKey(start), -7));
}

/**
 * Writes moments as this device's clock and calendar show them. A formatter alone keeps the time zone in which
 * it was made, and after a journey an open page would write two dates for one day.
 */
export function localFormat(locale: string, options: Intl.DateTimeFormatOptions): (date: Date) => string {
  const format = new Intl.DateTimeFormat(locale, { ...options, timeZone: "UTC" });
  return (date) => format.format(date.getTime() - date.getTimezoneOffset() * 60_000);
}

export interface PeriodInfo {
  month: string;
  week: string;
  weekStart: string;
}

export function currentPeriodInfo(now = new Date()): PeriodInfo {
  return { month: monthKey(now), week: weekKey(now), weekStart: weekStart(now) };
}

/** "März 2025" */
export const monthLabel = (month: string, locale: string): string =>
  dayFromKey(`${month}-01`).toLocaleDateString(locale, { month: "long", year: "numeric" });

/** "Mar 9 - Mar 15, 2025" */
export function weekLabel(start: string, locale: string): string {
  const first = dayFromKey(start);
  const day = { day: "numeric", month: "short" } as const;
  const last = addDays(first, 6).toLocaleDateString(locale, { ...day, year: "numeric" });
  return `${first.toLocaleDateString(locale, day)} - ${last}`;
}

/** Now, unless a wrong clock has been further already. */
export function laterThan(time: string, now = new Date().toISOString()): string {
  if (now > time) return now;
  const next = Date.parse(time) + 1;
  return Number.isNaN(next) ? now : new Date(next).toISOString();
}
