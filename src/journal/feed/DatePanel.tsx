import { ChevronLeft, ChevronRight } from "lucide-react";
import { useMemo, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { countByMonth, type FeedItem, yearsOf } from "./feedList";
import { ToolbarPanel } from "./ToolbarPanel";
import type { FeedFilterState } from "./useFeedFilter";

const TEXTS = {
  de: { previous: "Voriges Jahr", next: "Nächstes Jahr" },
  en: { previous: "Previous year", next: "Next year" },
  es: { previous: "Año anterior", next: "Año siguiente" },
  fr: { previous: "Année précédente", next: "Année suivante" },
  it: { previous: "Anno precedente", next: "Anno successivo" },
};

interface DatePanelProps {
  items: readonly FeedItem[];
  filter: FeedFilterState;
  onClose: () => void;
}

const CHOSEN = "bg-accent text-on-accent";

/** Narrows the feed down to a year or a month. */
export function DatePanel({ items, filter, onClose }: DatePanelProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, TEXTS);
  const [now] = useState(() => new Date());
  const [year, setYear] = useState(now.getFullYear());
  const years = useMemo(() => yearsOf(items), [items]);
  const counts = useMemo(() => countByMonth(items, year), [items, year]);
  const hasEarlier = years.length > 0 && year - 1 >= years.at(-1)!;
  const isThisYear = year >= now.getFullYear();

  return (
    <ToolbarPanel label={t("feed.date")} onClose={onClose}>
      <div className="mb-2 flex items-center justify-between">
        <Button
          look="plain"
          shape="round"
          aria-label={texts.previous}
          disabled={!hasEarlier}
          onClick={() => setYear(year - 1)}
        >
          <ChevronLeft className="size-5" />
        </Button>
        <button
          type="button"
          aria-pressed={filter.year === year && filter.month === null}
          className={classNames(
            "h-11 rounded-control px-6 text-body font-semibold tabular-nums transition duration-150",
            filter.year === year && filter.month === null ? CHOSEN : "hover:bg-accent-muted",
          )}
          onClick={() => filter.toggleYear(year)}
        >
          {year}
        </button>
        <Button
          look="plain"
          shape="round"
          aria-label={texts.next}
          disabled={isThisYear}
          onClick={() => setYear(year + 1)}
        >
          <ChevronRight className="size-5" />
        </Button>
      </div>
      <div className="grid grid-cols-4 gap-1.5">
        {Array.from(t("feed.monthNamesShort")).map((name, month) => (
          <MonthButton
            key={name}
            name={name}
            count={counts[month] ?? 0}
            isChosen={filter.year === year && filter.month === month}
            isAhead={isThisYear && month > now.getMonth()}
            onClick={() => filter.toggleMonth(year, month)}
          />
        ))}
      </div>
      <button
        type="button"
        className={classNames(
          "mt-3 h-11 w-full rounded-control text-label font-semibold transition duration-150",
          filter.year === null && filter.month === null
            ? "bg-accent-muted text-accent-text"
            : "text-text-secondary hover:bg-accent-muted",
        )}
        onClick={() => {
          filter.clear();
          onClose();
        }}
      >
        {t("feed.showAllEntries")}
      </button>
    </ToolbarPanel>
  );
}

interface MonthButtonProps {
  name: string;
  count: number;
  isChosen: boolean;
  /** Nothing can have been written yet. */
  isAhead: boolean;
  onClick: () => void;
}

function MonthButton({ name, count, isChosen, isAhead, onClick }: MonthButtonProps) {
  return (
    <button
      type="button"
      disabled={isAhead}
      aria-pressed={isChosen}
      className={classNames(
        "relative h-12 rounded-control text-label font-semibold transition duration-150 disabled:opacity-35",
        isChosen ? CHOSEN : "bg-field enabled:hover:bg-accent-muted",
      )}
      onClick={onClick}
    >
      {name}
      {count > 0 && !isChosen && (
        <span className="absolute top-0.5 right-0.5 min-w-[1.8em] rounded-full bg-accent px-1 text-[clamp(10px,3vw,var(--text-least))] leading-[1.8] text-on-accent tabular-nums">
          {count > 9 ? "9+" : count}
        </span>
      )}
    </button>
  );
}
