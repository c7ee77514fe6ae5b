import { localeOf } from "#/lib/text";

function createFormats(lang: string) {
  const locale = localeOf(lang);
  const format = (options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(locale, options);
  return {
    day: format({ weekday: "long", day: "numeric", month: "long" }),
    time: format({ hour: "2-digit", minute: "2-digit" }),
    weekday: format({ weekday: "short" }),
    month: format({ month: "long", year: "numeric" }),
    shortDay: format({ day: "numeric", month: "short" }),
  };
}

const formatsByLanguage = new Map<string, ReturnType<typeof createFormats>>();

/** Making a formatter takes longer than drawing a card: each language gets its own once. */
export function feedDateFormats(lang: string) {
  let formats = formatsByLanguage.get(lang);
  if (!formats) formatsByLanguage.set(lang, (formats = createFormats(lang)));
  return formats;
}

/** Nothing for a text that is no date. */
export function readDate(text: unknown): Date | null {
  const date = new Date(typeof text === "string" ? text : NaN);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** "Wednesday, December 23 • 09:04 PM" */
export function formatFeedDateTime(createdAt: unknown, lang: string): string {
  const date = readDate(createdAt);
  if (!date) return "";
  const { day, time } = feedDateFormats(lang);
  return `${day.format(date)} • ${time.format(date)}`;
}

/** The two lines of a calendar leaf: "WED" and "23". */
export function formatDateBox(date: Date | null, lang: string): { weekday: string; day: string } {
  if (!date) return { weekday: "", day: "—" };
  const weekday = feedDateFormats(lang).weekday.format(date).toUpperCase().replace(".", "");
  return { weekday, day: String(date.getDate()).padStart(2, "0") };
}
