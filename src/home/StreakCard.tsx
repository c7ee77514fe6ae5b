import { useLanguage } from "#/i18n/context";
import { colon } from "#/lib/text";
import { useMediaQuery } from "#/lib/useMediaQuery";
import { CurrentWeekStrip } from "./CurrentWeekStrip";
import { type CalendarLook, Heatmap } from "./Heatmap";
import type { StreakFigures } from "./useStreakFigures";

interface StreakCardProps extends CalendarLook {
  figures: StreakFigures;
}

export function StreakCard({ figures, ...themed }: StreakCardProps) {
  const { lang, t } = useLanguage();
  // The system's high contrast may put black behind the greys of the light theme.
  const look = useMediaQuery("(forced-colors: active)")
    ? { ...themed, isLight: false, isColorful: true }
    : themed;
  const { currentStreak, longestStreak, entriesByDay, grid, week, highlight } = figures;
  const daysOf = (count: number) => t(count === 1 ? "home.day" : "home.days");
  return (
    <section className="card p-4 sm:p-7">
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <p className="text-figure font-bold tracking-[-0.05em] tabular-nums">{currentStreak}</p>
        <div className="flex min-w-0 flex-1 basis-[9em] flex-wrap items-center justify-between gap-x-4 gap-y-1.5">
          <p className="font-semibold">
            {t("home.journalStreak")}{" "}
            <span aria-hidden="true" className="inline-block animate-pulse font-emoji">
              🔥
            </span>{" "}
            {daysOf(currentStreak)}
          </p>
          {longestStreak > currentStreak && (
            <p className="rounded-full bg-bg-700/50 px-3 py-1 text-small font-semibold text-text-secondary">
              <span aria-hidden="true" className="font-emoji">
                🏆
              </span>{" "}
              {t("home.longestStreak")}
              {colon(lang)} {longestStreak} {daysOf(longestStreak)}
            </p>
          )}
        </div>
      </div>
      <div className="mt-5">
        <Heatmap grid={grid} highlight={highlight} entriesByDay={entriesByDay} {...look} />
      </div>
      <div className="mt-5 border-t border-line pt-4 sm:mt-6 sm:pt-5">
        <CurrentWeekStrip
          entriesByDay={entriesByDay}
          week={week}
          highlight={highlight}
          isLight={look.isLight}
          onContextMenu={look.onContextMenu}
        />
      </div>
    </section>
  );
}
