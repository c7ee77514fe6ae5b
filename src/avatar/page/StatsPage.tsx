/*
 * Lays out the journal's statistics as rows of tiles, followed by panels for months, moods,
 * achievements and the current streak. The entries are reduced to one memoised figures object that
 * feeds both the tiles and most panels; the tiles also need the entry count and the app version,
 * which arrives later over the bridge. Tiles are first described with text keys and possibly
 * missing values. Building a row then translates the keys and drops the tiles that have no value.
 */
import {
  BookOpen,
  CalendarDays,
  Clock,
  Flame,
  Frown,
  Heart,
  House,
  Image,
  Inbox,
  Mic,
  Smile,
  Sparkles,
  SquarePen,
  TrendingUp,
  TriangleAlert,
  Users,
  X,
} from "lucide-react";
import { useEffect, useMemo, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import type { TextKey } from "#/i18n/texts";
import { useEntries } from "#/journal/entries/context";
import { fill, localeOf } from "#/lib/text";
import { betaTracking } from "#/lib/usageFlags";
import { journalStatistics, type MonthFigure, type WeekFigure } from "../statistics/journalStatistics";
import { BackButton } from "./BackButton";
import { StatCard, type StatCardProps } from "./StatCard";
import { AchievementsBox, MonthlyActivityChart, MoodDistribution, StreakBanner } from "./StatsPanels";

/** The whole journal in figures: what somebody has written, when, and in which mood. */
export function StatsPage() {
  const { t } = useLanguage();
  const { entries } = useEntries();
  const { stats } = useAchievements();
  const figures = useMemo(() => journalStatistics(entries), [entries]);
  const rows = useTileRows(figures, entries.length);
  // The empty dependency list keeps re-renders of the open page from reporting the visit again.
  useEffect(() => betaTracking.visitedStats(), []);

  return (
    <main className="mx-auto flex w-full max-w-5xl flex-col gap-3 px-4 pt-3.5 pb-10 md:px-8 md:pt-2 md:pb-12">
      <header className="mb-2 flex items-start gap-3">
        <BackButton />
        <div className="min-w-0">
          <h1>{t("stats.pageTitle")}</h1>
          <p className="mt-1 text-text-secondary">{t("stats.pageSubtitle")}</p>
        </div>
      </header>
      {rows.map(
        ({ name, columns, tiles }) =>
          tiles.length > 0 && (
            <div key={name} className={`grid gap-3 sm:grid-cols-2 ${columns}`}>
              {tiles.map((tile) => (
                <StatCard key={tile.title} {...tile} />
              ))}
            </div>
          ),
      )}
      <div className="grid gap-3 lg:grid-cols-2">
        <MonthlyActivityChart months={figures.recentMonths} />
        <MoodDistribution moods={figures.moods} />
        <AchievementsBox stats={stats} />
        {figures.currentStreak > 0 && <StreakBanner days={figures.currentStreak} />}
      </div>
    </main>
  );
}

/**
 * A tile before translation: title and subtitle are text keys here, while StatCard takes finished
 * strings.
 */
type Tile = Pick<StatCardProps, "icon" | "color"> & {
  title: TextKey;
  subtitle?: TextKey;
  /** Without one the tile is left out. */
  value: number | string | undefined;
};

/**
 * Gives the rows in display order. A row that has lost all its tiles stays in the list with an
 * empty array, and the page skips it.
 */
function useTileRows(figures: ReturnType<typeof journalStatistics>, entryCount: number) {
  const { lang, t } = useLanguage();
  const version = useVersion();
  const locale = localeOf(lang);
  // Sunday is 0, so mostActiveDay is compared with undefined further down and not tested for
  // truth. Without such a day its tile stays and shows "-", whereas a missing week or month
  // removes the tile.
  const { mostActiveDay, moodMonths, highestMonth } = figures;
  // A missing week passes through as undefined instead of being filled into a text, which is what
  // makes the row drop the tile. The month helper below works the same way.
  const week = (key: TextKey, value?: WeekFigure) => value && fill(t(key), { ...value });
  const month = (value?: MonthFigure) => value && fill(t("stats.monthYearFormat"), { ...value });

  // Only undefined removes a tile. A 0 stays, so an empty journal still shows 0 entries. The
  // removal works because flatMap adds nothing for an empty array; icon and color travel along
  // unchanged in look.
  const row = (name: string, columns: string, tiles: Tile[]) => ({
    name,
    columns,
    tiles: tiles.flatMap(({ title, subtitle, value, ...look }) =>
      value === undefined ? [] : { ...look, value, title: t(title), subtitle: subtitle && t(subtitle) },
    ),
  });
  // The row names are React keys on the page, so they must differ from one another. Within a row
  // the translated titles play that part.
  return [
    row("writing", "lg:grid-cols-3", [
      {
        title: "stats.writtenWords",
        subtitle: "stats.writtenWordsSubtitle",
        value: figures.totalWords,
        color: "indigo",
        icon: SquarePen,
      },
      {
        title: "stats.entries",
        subtitle: "stats.entriesSubtitle",
        value: entryCount,
        color: "purple",
        icon: BookOpen,
      },
      {
        title: "stats.longestStreak",
        subtitle: "stats.longestStreakSubtitle",
        value: figures.longestStreak,
        color: "amber",
        icon: Flame,
      },
    ]),
    row("contents", "lg:grid-cols-4", [
      { title: "stats.uploadedImages", value: figures.totalImages, color: "emerald", icon: Image },
      { title: "stats.audioRecordings", value: figures.totalAudio, color: "rose", icon: Mic },
      {
        title: "stats.gratefulForFriends",
        subtitle: "stats.gratefulForFriendsSubtitle",
        value: figures.gratefulForFriends,
        color: "blue",
        icon: Users,
      },
      {
        title: "stats.gratefulForFamily",
        subtitle: "stats.gratefulForFamilySubtitle",
        value: figures.gratefulForFamily,
        color: "purple",
        icon: House,
      },
    ]),
    row("days", "lg:grid-cols-4", [
      {
        title: "stats.mostActiveDay",
        value: mostActiveDay === undefined ? "-" : weekdayName(mostActiveDay, locale),
        color: "indigo",
        icon: CalendarDays,
      },
      {
        title: "stats.happiestWeek",
        value: week("stats.happiestWeekValue", figures.happiestWeek),
        color: "amber",
        icon: Smile,
      },
      {
        title: "stats.mostActiveWeek",
        value: week("stats.mostActiveWeekValue", figures.mostActiveWeek),
        color: "emerald",
        icon: TrendingUp,
      },
      {
        title: "stats.journeyStarted",
        value: figures.journeyStarted?.toLocaleDateString(locale),
        color: "blue",
        icon: Clock,
      },
    ]),
    row("months", "lg:grid-cols-3", [
      { title: "stats.happiestMonth", value: month(moodMonths.happy), color: "amber", icon: Smile },
      { title: "stats.calmestMonth", value: month(moodMonths.calm), color: "blue", icon: Inbox },
      { title: "stats.mostGratefulMonth", value: month(moodMonths.grateful), color: "rose", icon: Heart },
      {
        title: "stats.mostAnxiousMonth",
        value: month(moodMonths.anxious),
        color: "amber",
        icon: TriangleAlert,
      },
      { title: "stats.saddestMonth", value: month(moodMonths.sad), color: "indigo", icon: Frown },
      {
        title: "stats.highestMonthScore",
        value: highestMonth && `${month(highestMonth)} • ${highestMonth.count}`,
        color: "emerald",
        icon: TrendingUp,
      },
    ]),
    row("journal", "", [
      { title: "stats.quillabySince", value: `v${version}`, color: "purple", icon: Sparkles },
      {
        title: "stats.brokenStreaks",
        subtitle: "stats.brokenStreaksSubtitle",
        value: figures.brokenStreaks,
        color: "rose",
        icon: X,
      },
    ]),
  ];
}

/** As it stands alone, so with a capital. 0 is Sunday. */
function weekdayName(weekday: number, locale: string): string {
  // 1 January 2023 was a Sunday, so counting on from day 1 hits the wanted weekday: 0 gives 1
  // January, a Sunday, and 3 gives 4 January, a Wednesday.
  const name = new Date(2023, 0, 1 + weekday).toLocaleDateString(locale, { weekday: "long" });
  // Some languages write weekdays in lower case: Spanish "lunes" becomes "Lunes".
  return name.charAt(0).toLocaleUpperCase(locale) + name.slice(1);
}

/**
 * Gives "0.0.0" until the bridge answers, and stays with it when the answer is empty or the call
 * fails. The version tile therefore has a value from the first render on.
 */
function useVersion(): string {
  const [version, setVersion] = useState("0.0.0");
  useEffect(() => {
    // React takes what an effect returns for its cleanup, so the effect itself can't be async and
    // starts this inner function instead. Errors are caught in here, which lets the call below
    // drop the promise without leaving a rejection unhandled.
    const read = async () => {
      try {
        // api() is called inside the try, so an error thrown by it directly is logged just like a
        // rejected promise.
        setVersion((await api().app.getVersion()) || "0.0.0");
      } catch (error) {
        console.error("Failed to get app version:", error);
      }
    };
    void read();
  }, []);
  return version;
}
