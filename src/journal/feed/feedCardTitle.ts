import type { Translate } from "#/i18n/texts";
import { addDays, dayFromKey } from "#/lib/dates";
import { colon } from "#/lib/text";
import type { EntryContent } from "../entryContent";
import { feedDateFormats } from "./feedDates";

interface Language {
  lang: string;
  t: Translate;
}

/** Reflections are named by their time; everything else has the title that somebody gave it. */
export function feedCardTitle(title: unknown, content: EntryContent, { lang, t }: Language): string {
  const period =
    content.form === "monthly"
      ? monthlyTitle(content.record.month, { lang, t })
      : content.form === "weekly"
        ? weeklyTitle(content.record.weekStart, { lang, t })
        : undefined;
  return period ?? entryTitle(title, t);
}

export const entryTitle = (title: unknown, t: Translate): string =>
  typeof title === "string" && title.trim() ? title : t("journal.untitled");

function monthlyTitle(month: unknown, { lang, t }: Language): string | undefined {
  const [, year, number] = /^(\d{4})-(\d{2})$/.exec(String(month)) ?? [];
  const name = t("feed.monthNames")[Number(number) - 1];
  return name && `${t("feed.monthlyCheck")}${colon(lang)} ${name} ${year}`;
}

function weeklyTitle(weekStart: unknown, { lang, t }: Language): string | undefined {
  const start = dayFromKey(String(weekStart));
  if (Number.isNaN(start.getTime())) return undefined;
  const { shortDay } = feedDateFormats(lang);
  return `${t("feed.weeklyReflection")}${colon(lang)} ${shortDay(start)} - ${shortDay(addDays(start, 6))}`;
}
