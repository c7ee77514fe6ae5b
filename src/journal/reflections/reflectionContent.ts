import {
  currentPeriodInfo,
  isDayKey,
  isMonthKey,
  lastDayOfMonth,
  monthLabel,
  type PeriodInfo,
} from "#/lib/dates";
import { localeOf, pick } from "#/lib/text";
import type { JournalEntry } from "../entry";
import { parseEntryContent } from "../entryContent";

export interface MonthlyCheckContent {
  __mode: "monthly";
  /** "YYYY-MM" */
  month: string;
  /** By area, 0 to 10; 0 is not rated. An area that was rated and cleared stays with 0. */
  ratings: Record<string, number>;
  notes: string;
}

/** Whether the plans of the week before were carried out; null is no answer. */
export interface PlanReview {
  work: boolean | null;
  private: boolean | null;
}

export interface WeeklyReflectionContent {
  __mode: "weekly";
  /** "YYYY-Www" */
  week: string;
  /** The week's Sunday, "YYYY-MM-DD". */
  weekStart: string;
  highlights: string;
  /** 0 to 10; 0 is not rated. */
  happinessRating: number;
  happinessReason: string;
  planWork: string;
  planPrivate: string;
  lookingForwardTo: string;
  /** Left out while no question is answered. */
  prevReview?: PlanReview;
}

export type ReflectionContent = MonthlyCheckContent | WeeklyReflectionContent;
export type ReflectionKind = ReflectionContent["__mode"];

const asText = (value: unknown) => (typeof value === "string" ? value : "");
const asAnswer = (value: unknown) => (typeof value === "boolean" ? value : null);
const asScore = (value: unknown) =>
  typeof value === "number" && value > 0 ? Math.min(10, Math.round(value)) : 0;
const asRecord = (value: unknown): Record<string, unknown> =>
  typeof value === "object" && value !== null ? (value as Record<string, unknown>) : {};

export function blankReflection(kind: ReflectionKind, period: PeriodInfo): ReflectionContent {
  return readRecord(kind, {}, period);
}

/** Reads a stored reflection of any shape. Nothing for an entry that is none. */
export function readReflection(
  content: string | null | undefined,
  period = currentPeriodInfo(),
): ReflectionContent | undefined {
  const parsed = parseEntryContent(content);
  return "record" in parsed ? readRecord(parsed.form, parsed.record, period) : undefined;
}

/** What is missing or of the wrong type is empty; a reflection without a period belongs to the given one. */
function readRecord(
  kind: ReflectionKind,
  record: Record<string, unknown>,
  period: PeriodInfo,
): ReflectionContent {
  if (kind === "monthly") {
    const ratings = Object.entries(asRecord(record.ratings)).filter(([, value]) => typeof value === "number");
    return {
      __mode: "monthly",
      month: isMonthKey(asText(record.month)) ? asText(record.month) : period.month,
      ratings: Object.fromEntries(ratings.map(([area, value]) => [area, asScore(value)])),
      notes: asText(record.notes),
    };
  }
  const review = asRecord(record.prevReview);
  return {
    __mode: "weekly",
    week: asText(record.week) || period.week,
    weekStart: isDayKey(asText(record.weekStart)) ? asText(record.weekStart) : period.weekStart,
    highlights: asText(record.highlights),
    happinessRating: asScore(record.happinessRating),
    happinessReason: asText(record.happinessReason),
    planWork: asText(record.planWork),
    planPrivate: asText(record.planPrivate),
    lookingForwardTo: asText(record.lookingForwardTo),
    ...withReview({ work: asAnswer(review.work), private: asAnswer(review.private) }),
  };
}

/** The review as a part of the content: absent without an answer. */
export const withReview = (review: PlanReview): Pick<WeeklyReflectionContent, "prevReview"> => ({
  prevReview: review.work === null && review.private === null ? undefined : review,
});

/** The text that is stored. Two reflections are the same when their texts are. */
export const reflectionText = (content: ReflectionContent): string => JSON.stringify(content);

/** Something is written or rated. */
export function isFilled(content: ReflectionContent): boolean {
  if (content.__mode === "monthly") {
    return content.notes.trim() !== "" || Object.values(content.ratings).some((score) => score > 0);
  }
  const { highlights, happinessReason, planWork, planPrivate, lookingForwardTo } = content;
  const texts = [highlights, happinessReason, planWork, planPrivate, lookingForwardTo];
  return (
    texts.some((text) => text.trim() !== "") ||
    content.happinessRating > 0 ||
    content.prevReview !== undefined
  );
}

const TITLES = {
  de: { monthly: "Monatsreflexion", weekly: "Wochenreflexion" },
  en: { monthly: "Monthly Reflection", weekly: "Weekly Reflection" },
  es: { monthly: "Reflexión mensual", weekly: "Reflexión semanal" },
  fr: { monthly: "Bilan du mois", weekly: "Bilan de la semaine" },
  it: { monthly: "Riflessione mensile", weekly: "Riflessione settimanale" },
};

/** A month is named in the language of the title. */
export function reflectionTitle(content: ReflectionContent, lang: string): string {
  const titles = pick(lang, TITLES);
  return content.__mode === "monthly"
    ? `${titles.monthly} ${monthLabel(content.month, localeOf(lang))}`
    : `${titles.weekly} ${content.week}`;
}

/** What only a new entry is given. Achievements know reflections by the tag. */
export function newEntryFields(content: ReflectionContent): Pick<JournalEntry, "tags" | "createdAt"> {
  return content.__mode === "monthly"
    ? { tags: ["monthly-reflection"], createdAt: lastDayOfMonth(content.month).toISOString() }
    : { tags: ["weekly-reflection"], createdAt: `${content.weekStart}T00:00:00.000Z` };
}
