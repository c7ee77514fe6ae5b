import { type PeriodInfo, previousWeekStart } from "#/lib/dates";
import type { JournalEntry } from "../entry";
import { parseEntryContent } from "../entryContent";
import { readReflection, type ReflectionContent, type ReflectionKind } from "./reflectionContent";

type Entries = readonly JournalEntry[];

const textIn = (entry: JournalEntry, kind: ReflectionKind, key: string): string => {
  const parsed = parseEntryContent(entry.content);
  const value = parsed.form === kind ? parsed.record[key] : undefined;
  return typeof value === "string" ? value : "";
};

/** The reflection of a period: the first of the list, should there be several. New Year's week has two names. */
export function findByPeriod(
  entries: Entries,
  kind: ReflectionKind,
  period: PeriodInfo,
): JournalEntry | undefined {
  const keys = kind === "monthly" ? (["month"] as const) : (["week", "weekStart"] as const);
  return entries.find((entry) => keys.some((key) => textIn(entry, kind, key) === period[key]));
}

/** What a reflection is compared with: the latest check of an earlier month, or the week just before. */
export function findPrevious(entries: Entries, content: ReflectionContent): ReflectionContent | undefined {
  if (content.__mode === "weekly") {
    const before = previousWeekStart(content.weekStart);
    const entry = entries.find((other) => textIn(other, "weekly", "weekStart") === before);
    return readReflection(entry?.content);
  }
  let latest: { month: string; entry: JournalEntry } | undefined;
  for (const entry of entries) {
    const month = textIn(entry, "monthly", "month");
    if (month && month < content.month && month > (latest?.month ?? "")) latest = { month, entry };
  }
  return readReflection(latest?.entry.content);
}
