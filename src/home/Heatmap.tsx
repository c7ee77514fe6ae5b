import {
  type CSSProperties,
  type KeyboardEvent,
  memo,
  type MouseEvent,
  useMemo,
  useRef,
  useState,
} from "react";
import { useLanguage } from "#/i18n/context";
import type { JournalEntry } from "#/journal/entry";
import { entryRoute } from "#/journal/entryContent";
import { readMood } from "#/journal/feed/tones";
import { dayFromKey, localFormat } from "#/lib/dates";
import { classNames } from "#/ui/classNames";
import { leaveFor } from "../frame/leaveFor";
import { dayColors } from "./moodColors";
import type { HeatmapDay } from "#/journal/figures/streaks";

export interface CalendarLook {
  isLight: boolean;
  /** Only the light theme can do without colours. */
  isColorful: boolean;
  /** Offers the colours, where there is a choice. */
  onContextMenu: ((event: MouseEvent) => void) | undefined;
}

interface HeatmapProps extends CalendarLook {
  grid: readonly HeatmapDay[][];
  entriesByDay: ReadonlyMap<string, JournalEntry>;
  highlight: ReadonlySet<string>;
}

/** How far an arrow key goes, in days. */
const STEPS: Partial<Record<string, number>> = { ArrowLeft: -7, ArrowRight: 7, ArrowUp: -1, ArrowDown: 1 };

/** The last months, a square for each day. Arrow keys walk through the days that hold something. */
export const Heatmap = memo(function Heatmap({
  grid,
  entriesByDay,
  highlight,
  onContextMenu,
  ...look
}: HeatmapProps) {
  const { lang, t } = useLanguage();
  const scroller = useRef<HTMLDivElement>(null);
  const days = useMemo(
    () => (grid[0] ?? []).flatMap((_, week) => grid.flatMap((row) => row[week] ?? [])),
    [grid],
  );
  const weeks = grid[0]?.length ?? 1;
  const written = days.filter(({ hasEntry }) => hasEntry);
  const [chosen, setChosen] = useState<string>();
  const entryPoint = written.some(({ date }) => date === chosen) ? chosen : written.at(-1)?.date;
  const fullDate = useMemo(() => localFormat(lang, { dateStyle: "long" }), [lang]);

  const nameOf = (day: HeatmapDay) => {
    const mood = readMood(day);
    return [fullDate(dayFromKey(day.date)), mood && t(`moods.${mood}`)].filter(Boolean).join(", ");
  };

  const walk = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    const focused = (event.target as HTMLElement).dataset.day;
    const from = days.findIndex(({ date }) => date === focused);
    if (!step || from === -1) return;
    event.preventDefault();
    for (let at = from + step; days[at]; at += step) {
      const day = days[at];
      if (!day?.hasEntry) continue;
      setChosen(day.date);
      scroller.current?.querySelector<HTMLElement>(`[data-day="${day.date}"]`)?.focus();
      return;
    }
  };
  const open = (date: string) => {
    const entry = entriesByDay.get(date);
    if (entry) void leaveFor(entryRoute(entry));
  };

  return (
    <div
      data-tour="calendar-container"
      role="presentation"
      onContextMenu={onContextMenu}
      className="@container"
    >
      <div
        className="flex justify-center gap-2.5 [--gap:3px]"
        // The weeks share the card's width, where they would be larger than they have to be.
        style={
          {
            "--cell": `clamp(var(--base-font-size) * 4 / 3, (100cqw - 42px) / ${weeks} - var(--gap), 24px)`,
          } as CSSProperties
        }
      >
        <div
          aria-hidden="true"
          className="grid shrink-0 grid-rows-[repeat(7,var(--cell))] gap-(--gap) text-right text-[calc(var(--base-font-size)*5/6)] leading-(--cell) text-text-tertiary"
        >
          {(t("home.dayLabels") || []).map((label) => (
            <span key={label}>{label}</span>
          ))}
        </div>
        <div
          ref={scroller}
          role="toolbar"
          aria-label={t("home.journalStreak")}
          // Something inside must take the focus, so that keys can scroll.
          tabIndex={written.length === 0 ? 0 : undefined}
          onKeyDown={walk}
          // Turned round, so that the newest weeks show where not all fit.
          className="-m-1.5 flex min-w-0 flex-row-reverse overflow-x-auto overflow-y-hidden p-1.5 [scrollbar-width:none] max-md:mask-[linear-gradient(to_right,transparent,black_14px)]"
        >
          <div className="grid shrink-0 grid-flow-col grid-rows-[repeat(7,var(--cell))] gap-(--gap)">
            {days.map((day) => (
              <HeatmapCell
                key={day.date}
                day={day}
                title={entriesByDay.get(day.date)?.title || day.date}
                name={day.hasEntry ? nameOf(day) : ""}
                isHighlighted={highlight.has(day.date)}
                isEntryPoint={day.date === entryPoint}
                onOpen={open}
                {...look}
              />
            ))}
          </div>
        </div>
      </div>
    </div>
  );
});

interface HeatmapCellProps extends Omit<CalendarLook, "onContextMenu"> {
  day: HeatmapDay;
  title: string;
  /** The date and the mood, for whoever doesn't see the colour. */
  name: string;
  isHighlighted: boolean;
  isEntryPoint: boolean;
  onOpen: (date: string) => void;
}

const CELL = "size-(--cell) rounded-[5px] forced-colors:border";

function HeatmapCell({
  day,
  title,
  name,
  isHighlighted,
  isEntryPoint,
  onOpen,
  isLight,
  isColorful,
}: HeatmapCellProps) {
  if (!day.hasEntry) {
    return <span title={title} className={classNames(CELL, isLight ? "bg-[#e5e7eb]" : "bg-bg-700")} />;
  }
  const { color, ring, glow } = dayColors(day.mood, isColorful);
  return (
    <button
      type="button"
      data-day={day.date}
      title={title}
      aria-label={title === day.date ? name : `${name}: ${title}`}
      tabIndex={isEntryPoint ? 0 : -1}
      onClick={() => onOpen(day.date)}
      style={{
        background: color,
        boxShadow: isHighlighted
          ? `0 0 0 1px rgb(${ring} / 0.6)${isColorful ? `, 0 0 8px rgb(${glow} / 0.6)` : ""}`
          : undefined,
      }}
      className={classNames(
        CELL,
        "forced-color-adjust-none transition-transform duration-150 hover:scale-125",
      )}
    />
  );
}
