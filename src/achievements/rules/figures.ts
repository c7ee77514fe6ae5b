import { computeStreakStats } from "#/journal/figures/streaks";
import { travelFigures } from "#/journal/figures/travelFigures";
import type { JournalEntry } from "#/journal/entry";
import { parseEntryContent } from "#/journal/entryContent";
import { entryDate } from "#/journal/entryDate";
import { wasWrittenThatDay } from "#/journal/writtenAt";
import { localDayKey } from "#/lib/dates";

/** What one entry adds to the figures. */
interface EntryFacts {
  form: "free" | "quillaby" | "weekly" | "monthly";
  words: number;
  /** The ratings of a monthly reflection that were given. */
  ratings: number[];
  answersOwnQuestions: boolean;
  audio: number;
  images: number;
  /** The date and the time as stored, in UTC. */
  date: string;
  time: string;
  localDay: string;
  isReflectionByTag: boolean;
  /** Not filled in or changed days later. */
  wasWrittenThatDay: boolean;
}

/** An entry's record is replaced when it changes, so what was read of it holds for as long as it is there. */
const known = new WeakMap<JournalEntry, EntryFacts>();

function factsOf(entry: JournalEntry): EntryFacts {
  const before = known.get(entry);
  if (before) return before;
  const content = parseEntryContent(entry.content);
  const { createdAt, tags = [], media = [] } = entry;
  const [date = "", time = ""] = (createdAt ?? "").split("T");
  const facts: EntryFacts = {
    form: content.form,
    words: content.form === "free" ? countWords(content.html) : 0,
    ratings: content.form === "monthly" ? givenRatings(content.record.ratings) : [],
    answersOwnQuestions:
      content.form === "quillaby" &&
      Boolean(content.data.optional1Answer.trim() && content.data.optional2Answer.trim()),
    audio: media.filter(({ type }) => type === "audio").length,
    images: media.filter(({ type }) => type === "image").length,
    date,
    time,
    localDay: createdAt && localDayKey(entryDate(entry)),
    isReflectionByTag: tags.includes("weekly-reflection") || tags.includes("monthly-reflection"),
    wasWrittenThatDay: wasWrittenThatDay(entry),
  };
  known.set(entry, facts);
  return facts;
}

/** A thousand words and the blanks between them. */
const SHORTEST_LONG_TEXT = 1999;

/**
 * Counts the words as far as it matters: whether there is one or more, and in long texts whether there are a
 * thousand. Tags go without leaving a blank, so that two paragraphs of one word each count as one.
 */
function countWords(html: string): number {
  const text = textOf(html);
  const enough = text.length < SHORTEST_LONG_TEXT ? 2 : 1000;
  let words = 0;
  let isInWord = false;
  for (let at = 0; at < text.length && words < enough; at++) {
    const code = text.charCodeAt(at);
    const tagEnd = code === LESS_THAN ? text.indexOf(">", at) : -1;
    if (tagEnd >= 0) at = tagEnd;
    else if (code === AMPERSAND && text.startsWith("&nbsp;", at)) {
      isInWord = false;
      at += 5;
    } else if (isBlank(code)) isInWord = false;
    else if (!isInWord) {
      isInWord = true;
      words++;
    }
  }
  return words;
}

const LESS_THAN = 60;
const AMPERSAND = 38;
const isBlank = (code: number) => code <= 32 || (code >= 160 && String.fromCharCode(code).trim() === "");

/** Some imported entries keep their text inside a record. */
function textOf(html: string): string {
  if (!html.trimStart().startsWith("{")) return html;
  try {
    const { text } = JSON.parse(html) as { text?: unknown };
    return typeof text === "string" ? text : "";
  } catch {
    return html;
  }
}

const givenRatings = (ratings: unknown): number[] =>
  Object.values(ratings ?? {}).filter((rating): rating is number => typeof rating === "number" && rating > 0);

const isAllTens = (ratings: number[]) => ratings.length > 0 && ratings.every((rating) => rating === 10);

const SLICE_MS = 8;

/** Reads what is new in a long journal bit by bit, so that nobody who types meanwhile has to wait. */
export async function readEntriesAhead(entries: readonly JournalEntry[]): Promise<void> {
  let end = performance.now() + SLICE_MS;
  for (const entry of entries) {
    factsOf(entry);
    if (performance.now() < end) continue;
    await new Promise((resolve) => setTimeout(resolve));
    end = performance.now() + SLICE_MS;
  }
}

export interface EntryFigures {
  entries: number;
  weekly: number;
  monthly: number;
  gratitude: number;
  hasPerfectMonth: boolean;
  hasPerfectTen: boolean;
  /** A free entry, a weekly and a monthly reflection on one day. */
  hasTripleDay: boolean;
  hasMidnightEntry: boolean;
  hasOneWordEntry: boolean;
  /** Counted up to a thousand. */
  mostWords: number;
  /** "-MM-DD" of every day on which something was really written. */
  writtenDays: ReadonlySet<string>;
  audio: number;
  images: number;
  /** The earliest day with something else than a monthly reflection. */
  firstDay: string | undefined;
  answersOwnQuestions: boolean;
}

/** Everything that the rules know of the entries, in one pass. */
export function readEntryFigures(entries: readonly JournalEntry[]): EntryFigures {
  const facts = entries.map(factsOf);
  const count = (form: EntryFacts["form"]) => facts.filter((entry) => entry.form === form).length;
  const total = (kind: "audio" | "images") => facts.reduce((sum, entry) => sum + entry[kind], 0);
  const daysOf = (form: EntryFacts["form"]) =>
    new Set(facts.flatMap((entry) => (entry.form === form && entry.date ? entry.date : [])));
  const [freeDays, weeklyDays, monthlyDays] = [daysOf("free"), daysOf("weekly"), daysOf("monthly")];
  return {
    entries: facts.length,
    weekly: count("weekly"),
    monthly: count("monthly"),
    gratitude: count("quillaby"),
    hasPerfectMonth: facts.some(({ ratings }) => isAllTens(ratings)),
    hasPerfectTen: facts.some(({ ratings }) => ratings.length === 10 && isAllTens(ratings)),
    hasTripleDay: [...monthlyDays].some((day) => weeklyDays.has(day) && freeDays.has(day)),
    hasMidnightEntry: facts.some((entry) => entry.time.startsWith("00:") && !entry.isReflectionByTag),
    hasOneWordEntry: facts.some(({ words }) => words === 1),
    mostWords: facts.reduce((most, { words }) => Math.max(most, words), 0),
    writtenDays: new Set(facts.flatMap((entry) => (entry.wasWrittenThatDay ? entry.date.slice(-6) : []))),
    audio: total("audio"),
    images: total("images"),
    firstDay: facts
      .flatMap((entry) => (entry.form !== "monthly" && entry.localDay ? entry.localDay : []))
      .reduce<string | undefined>((first, day) => (first && first < day ? first : day), undefined),
    answersOwnQuestions: facts.some((entry) => entry.answersOwnQuestions),
  };
}

/** Figures that a caller knows better than the entries do. */
export interface AchievementCheckStats {
  currentStreak?: number;
  longestStreak?: number;
  /** Kilometres from home, all entries together. */
  totalDistance?: number;
  countriesCount?: number;
  tour_completed?: boolean;
  safe_tour_completed?: boolean;
}

export function calculateAchievementStats(entries: readonly JournalEntry[], now = new Date()) {
  const { currentStreak, longestStreak } = computeStreakStats(entries, now);
  return { currentStreak, longestStreak, ...travelFigures(entries) };
}
