import { ChevronLeft, ChevronRight } from "lucide-react";
import type { CSSProperties, ReactNode } from "react";
import { addDays } from "#/lib/dates";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { type CalendarDay, daysOfMonth } from "./calendarMonth";

const TEXTS = {
  de: { previous: "Voriger Monat", next: "Nächster Monat" },
  en: { previous: "Previous month", next: "Next month" },
  es: { previous: "Mes anterior", next: "Mes siguiente" },
  fr: { previous: "Mois précédent", next: "Mois suivant" },
  it: { previous: "Mese precedente", next: "Mese successivo" },
};

const A_MONDAY = new Date(2024, 0, 1);

interface MonthGridProps {
  month: Date;
  /** Gets the first day of the month before or after. */
  onMonthChange: (month: Date) => void;
  lang: string;
  locale: string;
  /** Draws a day; the first one needs the given style to stand below its weekday. */
  children: (day: CalendarDay, style: CSSProperties | undefined) => ReactNode;
}

/** A month to leaf through, its weeks from Monday to Sunday. */
export function MonthGrid({ month, onMonthChange, lang, locale, children }: MonthGridProps) {
  const texts = pick(lang, TEXTS);
  const { leading, days } = daysOfMonth(month);
  const step = (months: number) => onMonthChange(new Date(month.getFullYear(), month.getMonth() + months, 1));
  return (
    <>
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
        {days.map((day, i) => children(day, i === 0 ? { gridColumnStart: leading + 1 } : undefined))}
      </div>
    </>
  );
}
