import { localFormat } from "#/lib/dates";
import { localeOf } from "#/lib/text";
import { type Dated, entryDate } from "../entryDate";

function createFormats(lang: string) {
  const locale = localeOf(lang);
  const format = (options: Intl.DateTimeFormatOptions) => localFormat(locale, options);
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

/** Nothing for an entry whose date can't be read. */
export function readDate(entry: Dated): Date | null {
  const date = entryDate(entry);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** "Wednesday, December 23 • 09:04 PM" */
export function formatFeedDateTime(entry: Dated, lang: string): string {
  const date = readDate(entry);
  if (!date) return "";
  const { day, time } = feedDateFormats(lang);
  return `${day(date)} • ${time(date)}`;
}

/** The two lines of a calendar leaf: "WED" and "23". */
export function formatDateBox(date: Date | null, lang: string): { weekday: string; day: string } {
  if (!date) return { weekday: "", day: "—" };
  const weekday = feedDateFormats(lang).weekday(date).toUpperCase().replace(".", "");
  return { weekday, day: String(date.getDate()).padStart(2, "0") };
}
