import { countWords } from "#/journal/countWords";
import type { JournalEntry } from "#/journal/entry";
import { parseEntryContent } from "#/journal/entryContent";
import { entryDate } from "#/journal/entryDate";
import { computeStreakStats } from "#/journal/figures/streaks";
import { monthKey, weekKey } from "#/lib/dates";

/** Looked for anywhere in a gratitude item, also inside longer words. */
const FRIEND_KEYWORDS = /freund|friend|buddy|pal|amigo/i;
const FAMILY_KEYWORDS =
  /familie|family|mama|papa|mutter|vater|bruder|schwester|mom|dad|mother|father|brother|sister|eltern|parents|oma|opa|grandma|grandpa|kind|child/i;

const MONTH_MOODS = ["happy", "calm", "grateful", "anxious", "sad"] as const;
const HAPPY_MOODS = new Set<string | undefined>(["happy", "excited", "grateful"]);

export interface WeekFigure {
  /** As people say it: without a leading zero. */
  week: string;
  year: string;
  count: number;
}

export interface MonthFigure {
  /** Two digits */
  month: string;
  year: string;
  count: number;
}

export interface JournalStatistics {
  totalWords: number;
  totalImages: number;
  totalAudio: number;
  currentStreak: number;
  longestStreak: number;
  brokenStreaks: number;
  gratefulForFriends: number;
  gratefulForFamily: number;
  /** 0 is Sunday. */
  mostActiveDay: number | undefined;
  happiestWeek: WeekFigure | undefined;
  mostActiveWeek: WeekFigure | undefined;
  journeyStarted: Date | undefined;
  /** The month in which each of these moods was chosen most often. */
  moodMonths: Record<(typeof MONTH_MOODS)[number], MonthFigure | undefined>;
  highestMonth: MonthFigure | undefined;
  /** The current month and the five before it, the earliest first. */
  recentMonths: { firstDay: Date; count: number }[];
  /** The most frequent first. */
  moods: { mood: string; count: number }[];
}

/** Counts in the order in which things are first met: among equals the first one wins. */
class Tally<Key> extends Map<Key, number> {
  add(key: Key) {
    this.set(key, (this.get(key) ?? 0) + 1);
  }
  ranking() {
    return [...this].sort(([, a], [, b]) => b - a);
  }
}

/** What of an entry counts as its words, and the things that its writer was grateful for. */
function extractEntryText(stored: string): { text: string; gratitude: string[] } {
  const content = parseEntryContent(stored);
  switch (content.form) {
    case "quillaby":
      return { text: content.data.gratitude.join(" "), gratitude: content.data.gratitude };
    case "weekly":
    case "monthly": {
      const texts = Object.values(content.record).filter((value) => typeof value === "string");
      return { text: texts.join(" "), gratitude: [] };
    }
    case "free":
      return { text: content.html, gratitude: [] };
  }
}

/** An item counts once, however many of the words it holds. */
const countGratitudeKeywordHits = (items: readonly string[], keywords: RegExp): number =>
  items.filter((item) => keywords.test(item)).length;

/** The whole journal in figures. The entries come as the journal lists them, newest first. */
export function journalStatistics(entries: readonly JournalEntry[], now = new Date()): JournalStatistics {
  const { currentStreak, longestStreak, brokenStreaks } = computeStreakStats(entries, now);
  const sums = { totalWords: 0, totalImages: 0, totalAudio: 0, gratefulForFriends: 0, gratefulForFamily: 0 };
  const weekdays = new Tally<number>();
  const weeks = new Tally<string>();
  const happyWeeks = new Tally<string>();
  const months = new Tally<string>();
  const moods = new Tally<string>();
  const moodMonths = new Map(MONTH_MOODS.map((mood) => [mood as string, new Tally<string>()]));
  let earliest = Infinity;

  for (const entry of entries) {
    const { content, media, mood } = entry;
    const { text, gratitude } = extractEntryText(content);
    sums.totalWords += countWords(text);
    sums.gratefulForFriends += countGratitudeKeywordHits(gratitude, FRIEND_KEYWORDS);
    sums.gratefulForFamily += countGratitudeKeywordHits(gratitude, FAMILY_KEYWORDS);
    for (const { type } of media ?? []) {
      if (type === "image") sums.totalImages++;
      if (type === "audio") sums.totalAudio++;
    }
    if (mood) moods.add(mood);

    const created = entryDate(entry);
    if (Number.isNaN(created.getTime())) continue;
    earliest = Math.min(earliest, created.getTime());
    const week = weekKey(created);
    const month = monthKey(created);
    weekdays.add(created.getDay());
    weeks.add(week);
    months.add(month);
    if (HAPPY_MOODS.has(mood)) happyWeeks.add(week);
    if (mood) moodMonths.get(mood)?.add(month);
  }

  const monthOf = (mood: string) => topMonth(moodMonths.get(mood));
  return {
    ...sums,
    currentStreak,
    longestStreak,
    brokenStreaks,
    // Among equals the one that comes first in the week.
    mostActiveDay: weekdays.ranking().sort(([a, m], [b, n]) => n - m || a - b)[0]?.[0],
    happiestWeek: topWeek(happyWeeks),
    mostActiveWeek: topWeek(weeks),
    journeyStarted: earliest === Infinity ? undefined : new Date(earliest),
    moodMonths: {
      happy: monthOf("happy"),
      calm: monthOf("calm"),
      grateful: monthOf("grateful"),
      anxious: monthOf("anxious"),
      sad: monthOf("sad"),
    },
    highestMonth: topMonth(months),
    recentMonths: [5, 4, 3, 2, 1, 0].map((ago) => {
      const firstDay = new Date(now.getFullYear(), now.getMonth() - ago, 1);
      return { firstDay, count: months.get(monthKey(firstDay)) ?? 0 };
    }),
    moods: moods.ranking().map(([mood, count]) => ({ mood, count })),
  };
}

function topWeek(weeks: Tally<string>): WeekFigure | undefined {
  const [key, count] = weeks.ranking()[0] ?? [];
  if (!key || !count) return undefined;
  const [year = "", week] = key.split("-W");
  return { week: String(Number(week)), year, count };
}

function topMonth(months: Tally<string> | undefined): MonthFigure | undefined {
  const [key, count] = months?.ranking()[0] ?? [];
  if (!key || !count) return undefined;
  const [year = "", month = ""] = key.split("-");
  return { month, year, count };
}
