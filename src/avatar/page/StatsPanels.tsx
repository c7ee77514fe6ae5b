/*
 * Draws the panels below the statistics tiles: entries per month, mood shares, achievement
 * progress and the running streak. They receive their figures as props, turn counts into
 * percentages for the bars and format the rest for the current language. Bars are hidden from
 * screen readers, since a text beside them carries the figure. The first three share one card
 * frame with a heading; the streak has a card of its own.
 */
import { Award, Flame } from "lucide-react";
import type { ReactNode } from "react";
import type { AchievementStats } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import type { Mood } from "#/journal/entry";
import { fill, localeOf } from "#/lib/text";
import type { JournalStatistics } from "../statistics/journalStatistics";

/**
 * As a Record over Mood this must stay complete: a mood added to that type won't compile until it
 * has a row here.
 */
const MOOD_BARS: Record<Mood, { emoji: string; bar: string }> = {
  happy: { emoji: "😊", bar: "bg-green-500" },
  excited: { emoji: "🤩", bar: "bg-yellow-500" },
  grateful: { emoji: "🙏", bar: "bg-pink-500" },
  calm: { emoji: "😌", bar: "bg-blue-400" },
  neutral: { emoji: "😐", bar: "bg-gray-400" },
  tired: { emoji: "😴", bar: "bg-purple-400" },
  sad: { emoji: "😢", bar: "bg-blue-600" },
  angry: { emoji: "😠", bar: "bg-red-500" },
  anxious: { emoji: "😰", bar: "bg-orange-500" },
};
/**
 * Checks own keys, because the in operator would also accept inherited names such as "toString".
 */
const isMood = (mood: string): mood is Mood => Object.hasOwn(MOOD_BARS, mood);
/**
 * An unknown mood gets the neutral face and a bar in the primary colour; the list then shows its
 * raw name instead of a translation.
 */
const moodBar = (mood: string) => (isMood(mood) ? MOOD_BARS[mood] : { emoji: "😐", bar: "bg-primary-500" });

function Panel({ title, icon, children }: { title: string; icon?: ReactNode; children: ReactNode }) {
  return (
    <section className="card flex flex-col gap-4 p-5">
      <h2 className="flex items-center gap-2 text-title font-semibold">
        {icon}
        {title}
      </h2>
      {children}
    </section>
  );
}

/** A bar beside words that already say its value. */
function Bar({ percent, className }: { percent: number; className: string }) {
  // The outer element clips the fill, so a percent above 100 looks like a full bar.
  return (
    <div aria-hidden="true" className="h-2 overflow-hidden rounded-full bg-bg-700">
      <div className={`h-full rounded-full ${className}`} style={{ width: `${percent}%` }} />
    </div>
  );
}

/**
 * Months appear in the order given, six to a row.
 */
export function MonthlyActivityChart({ months }: { months: JournalStatistics["recentMonths"] }) {
  const { lang, t } = useLanguage();
  // The 1 keeps the divisor above zero when all months are empty, so their bars get 0% and not
  // NaN%. Otherwise the fullest month sets the scale: counts of 2, 8 and 4 give heights of 25%,
  // 100% and 50%.
  const most = Math.max(1, ...months.map(({ count }) => count));
  return (
    <Panel title={t("stats.entriesOverTime")}>
      <ol className="grid grow grid-cols-6 items-center gap-2">
        {months.map(({ firstDay, count }) => (
          <li key={firstDay.getTime()} className="text-center text-small">
            <div aria-hidden="true" className="flex h-15 items-end overflow-hidden rounded-small bg-bg-700">
              <div className="w-full bg-primary-500" style={{ height: `${(count / most) * 100}%` }} />
            </div>
            <span className="mt-2 block text-text-secondary">
              {firstDay.toLocaleDateString(localeOf(lang), { month: "short" })}
            </span>
            <span className="block font-semibold tabular-nums">{count}</span>
          </li>
        ))}
      </ol>
    </Panel>
  );
}

export function MoodDistribution({ moods }: { moods: JournalStatistics["moods"] }) {
  const { t } = useLanguage();
  // Summed over all moods although at most four are listed, so the shown shares need not reach
  // 100%. Counts of 5, 3, 2, 1 and 1 make 12, and the list shows 42%, 25%, 17% and 8%. The list
  // takes the first four as they come, so the order has to be settled by the caller.
  const total = moods.reduce((sum, { count }) => sum + count, 0);
  return (
    <Panel title={t("stats.moodDistribution")}>
      {total === 0 && <p className="text-text-secondary">{t("stats.noMoodData")}</p>}
      <ul className="flex flex-col gap-3">
        {moods.slice(0, 4).map(({ mood, count }) => {
          const { emoji, bar } = moodBar(mood);
          // Rounded for the text alone; the bar gets the exact share.
          const percent = (count / total) * 100;
          return (
            <li key={mood} className="flex flex-col gap-1.5">
              <div className="flex flex-wrap gap-x-2">
                <span aria-hidden="true" className="font-emoji">
                  {emoji}
                </span>
                <span className="grow">{isMood(mood) ? t(`moods.${mood}`) : mood}</span>
                <span className="ml-auto text-text-secondary tabular-nums">
                  {count} ({Math.round(percent)}%)
                </span>
              </div>
              <Bar percent={percent} className={bar} />
            </li>
          );
        })}
      </ul>
    </Panel>
  );
}

export function AchievementsBox({ stats }: { stats: AchievementStats }) {
  const { lang, t } = useLanguage();
  const { unlockedCount, totalCount, totalPoints } = stats;
  // With no achievements at all this is 0 instead of 0 / 0. For 3 of 8 it is 37.5: the bar gets
  // that width, the text says 38%.
  const percent = totalCount > 0 ? (unlockedCount / totalCount) * 100 : 0;
  // The const assertion keeps each line a pair, so name and value can be taken apart below. The
  // translated name is also the React key and must be unique.
  const lines = [
    [t("stats.unlockedAchievements"), `${unlockedCount}/${totalCount}`],
    [t("stats.totalPoints"), totalPoints.toLocaleString(localeOf(lang))],
    [t("stats.progress"), `${Math.round(percent)}%`],
  ] as const;
  return (
    <Panel title={t("stats.achievements")} icon={<Award aria-hidden="true" className="size-5 text-warm" />}>
      <dl className="flex flex-col gap-2">
        {lines.map(([name, value]) => (
          <div key={name} className="flex justify-between gap-4">
            <dt className="min-w-0 hyphens-auto text-text-secondary">{name}</dt>
            <dd className="font-semibold tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
      <Bar percent={percent} className="bg-linear-to-r from-amber-500 to-yellow-400" />
    </Panel>
  );
}

/**
 * Doesn't check the number itself; the page leaves the banner out when the streak is 0.
 */
export function StreakBanner({ days }: { days: number }) {
  const { t } = useLanguage();
  return (
    <section className="card flex items-center gap-4 bg-linear-to-br from-amber-500/20 to-orange-500/5 p-5">
      <Flame aria-hidden="true" className="size-10 shrink-0 text-warm" />
      <div>
        <h2 className="text-title font-bold">{fill(t("stats.currentStreakBanner"), { count: days })}</h2>
        <p className="text-text-secondary">{t("stats.currentStreakMessage")}</p>
      </div>
    </section>
  );
}
