import { CalendarDays } from "lucide-react";
import { memo } from "react";
import { useLanguage } from "#/i18n/context";
import type { JournalEntry } from "#/journal/entry";
import { readMood } from "#/journal/feed/tones";
import { classNames } from "#/ui/classNames";
import type { CalendarLook } from "./Heatmap";
import { dayColors } from "./moodColors";
import type { WeekDay } from "./week";

interface CurrentWeekStripProps extends Omit<CalendarLook, "isColorful"> {
  entriesByDay: ReadonlyMap<string, JournalEntry>;
  week: readonly WeekDay[];
  highlight: ReadonlySet<string>;
}

/** This week from Monday on, a bar for each day. In the light theme it is always grey. */
export const CurrentWeekStrip = memo(function CurrentWeekStrip({
  entriesByDay,
  week,
  highlight,
  isLight,
  onContextMenu,
}: CurrentWeekStripProps) {
  const { t } = useLanguage();
  /** From Sunday on. */
  const dayLabels = t("home.dayLabels");

  /** Today is always marked, the days of a long streak shine. */
  const shadowOf = ({ date, isToday }: WeekDay, ring: string, glow: string) => {
    const isHighlighted = highlight.has(date);
    const ringColor = isToday ? `${isLight ? "100 116 139" : "249 115 22"} / 0.5` : `${ring} / 0.7`;
    return [
      (isToday || isHighlighted) && `inset 0 0 0 2px rgb(${ringColor})`,
      isHighlighted && !isLight && `0 0 10px rgb(${glow} / 0.8)`,
    ]
      .filter(Boolean)
      .join(", ");
  };

  return (
    <div data-tour="calendar-legend" role="presentation" onContextMenu={onContextMenu}>
      <h2 className="eyebrow flex items-center gap-2">
        <CalendarDays className="size-4 shrink-0" />
        {t("home.currentWeek")}
      </h2>
      <ol className="mt-3 grid grid-cols-7 gap-1 text-center text-small sm:gap-2">
        {week.map((day, i) => {
          const { date, hasEntry, isToday } = day;
          const entry = entriesByDay.get(date);
          const mood = entry && readMood(entry);
          const { color, ring, glow } = dayColors(entry?.mood, !isLight);
          return (
            <li
              key={date}
              title={entry?.title || date}
              aria-current={isToday ? "date" : undefined}
              className={
                isToday
                  ? "font-bold text-orange-400 in-data-[theme=light]:text-text-primary"
                  : "text-text-tertiary"
              }
            >
              {dayLabels[(i + 1) % 7]}
              {hasEntry && (
                <span className="sr-only">
                  {[mood && t(`moods.${mood}`), entry?.title].filter(Boolean).join(": ")}
                </span>
              )}
              <span
                className={classNames(
                  "mt-1.5 block h-8 rounded-[10px] forced-colors:border",
                  hasEntry ? "forced-color-adjust-none" : isLight ? "bg-[#e5e7eb]" : "bg-bg-700",
                )}
                style={{
                  background: hasEntry ? color : undefined,
                  boxShadow: shadowOf(day, ring, glow),
                }}
              />
            </li>
          );
        })}
      </ol>
    </div>
  );
});
