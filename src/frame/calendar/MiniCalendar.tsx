import { ChevronLeft, ChevronRight } from "lucide-react";
import { useMemo, useState } from "react";
import type { JournalEntry } from "#/journal/entry";
import { addDays, localDayKey } from "#/lib/dates";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { type DayMark, daysOfMonth, markDays } from "./calendarMonth";

const LOCALES = { de: "de-DE", en: "en-US", es: "es-ES" };

const TEXTS = {
  de: { previous: "Voriger Monat", next: "Nächster Monat" },
  en: { previous: "Previous month", next: "Next month" },
  es: { previous: "Mes anterior", next: "Mes siguiente" },
  fr: { previous: "Mois précédent", next: "Mois suivant" },
  it: { previous: "Mese precedente", next: "Mese successivo" },
};

/** The deep shades of the mood colours: white figures stay readable on them. */
const MARK_CLASSES: Record<DayMark, string> = {
  happy: "bg-emerald-700 text-white",
  neutral: "bg-orange-700 text-white",
  sad: "bg-red-700 text-white",
  written: "bg-accent text-on-accent",
};

const A_MONDAY = new Date(2024, 0, 1);

interface MiniCalendarProps {
  entries: readonly JournalEntry[];
  /** Gets the local midnight of the chosen day. */
  onSelectDate: (date: Date) => void;
  lang: string;
}

/** A month at a glance: what was written when, and in which mood. */
export function MiniCalendar({ entries, onSelectDate, lang }: MiniCalendarProps) {
  const [month, setMonth] = useState(() => new Date());
  const [today] = useState(() => localDayKey(new Date()));
  const marks = useMemo(() => markDays(entries), [entries]);
  const { leading, days } = daysOfMonth(month);
  const locale = pick(lang, LOCALES);
  const texts = pick(lang, TEXTS);
  const fullDate = new Intl.DateTimeFormat(locale, { dateStyle: "full" });

  const step = (months: number) => setMonth(new Date(month.getFullYear(), month.getMonth() + months, 1));

  return (
    <div className="card w-86 max-w-[calc(100vw-1.5rem)] bg-bg-50 p-2 shadow-float select-none">
      <div className="flex items-center justify-between">
        <Button look="plain" shape="round" aria-label={texts.previous} onClick={() => step(-1)}>
          <ChevronLeft className="size-5" />
        </Button>
        <h2 className="text-body font-semibold" aria-live="polite">
          {month.toLocaleDateString(locale, { month: "long" })} {month.getFullYear()}
        </h2>
        <Button look="plain" shape="round" aria-label={texts.next} onClick={() => step(1)}>
          <ChevronRight className="size-5" />
        </Button>
      </div>
      <div className="grid grid-cols-7 text-center">
        {Array.from({ length: 7 }, (_, i) => addDays(A_MONDAY, i)).map((day) => (
          <span
            key={day.getDay()}
            aria-hidden="true"
            className="py-1 text-[min(var(--text-tiny),3.2vw)] text-text-tertiary"
          >
            {day.toLocaleDateString(locale, { weekday: "short" })}
          </span>
        ))}
        {days.map(({ date, key }, i) => {
          const mark = marks.get(key);
          return (
            <button
              key={key}
              type="button"
              aria-label={fullDate.format(date)}
              aria-current={key === today ? "date" : undefined}
              onClick={() => onSelectDate(date)}
              className="group grid h-11 place-items-center rounded-control p-0.5 text-label focus-visible:-outline-offset-2"
              style={i === 0 ? { gridColumnStart: leading + 1 } : undefined}
            >
              <span
                className={classNames(
                  "grid size-full place-items-center rounded-small transition duration-150",
                  mark
                    ? `font-semibold group-hover:scale-110 ${MARK_CLASSES[mark]}`
                    : "text-text-tertiary group-hover:bg-accent-muted group-hover:text-text-primary",
                  key === today && "ring-2 ring-accent-text ring-inset",
                )}
              >
                {date.getDate()}
              </span>
            </button>
          );
        })}
      </div>
    </div>
  );
}
