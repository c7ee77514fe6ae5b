import { MapPin } from "lucide-react";
import type { ReactNode } from "react";
import { Link } from "react-router";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import type { JournalEntry } from "../entry";
import { entryRoute } from "../entryContent";
import { formatDateBox, formatFeedDateTime, readDate } from "./feedDates";
import type { Tone } from "./tones";

interface EntryCardProps {
  entry: JournalEntry;
  title: string;
  /** The colour of the card, and of the calendar leaf on it. */
  tone: Tone | undefined;
  leafTone: Tone | undefined;
  /** Icon or dot before the title. */
  mark?: ReactNode;
  /** What of the card is celebrated. */
  shines?: { leaf?: boolean; title?: boolean; border?: boolean };
  children: ReactNode;
  tourTarget?: string;
}

/** An entry as a card with its day on a calendar leaf. All of it is pressed to open the entry. */
export function EntryCard({
  entry,
  title,
  tone,
  leafTone,
  mark,
  shines = {},
  children,
  tourTarget,
}: EntryCardProps) {
  const { lang } = useLanguage();
  const { weekday, day } = formatDateBox(readDate(entry), lang);
  return (
    <article
      data-tone={tone}
      data-tour={tourTarget}
      className={classNames(
        "group tone-surface feed-enter relative flex gap-4 rounded-card p-3 transition duration-200 hover:brightness-105 active:scale-[0.99]",
        shines.border && "shine-border",
      )}
    >
      <div
        data-tone={leafTone}
        className="tone-surface tone-leaf flex h-20 w-16 shrink-0 flex-col items-center justify-center rounded-control transition duration-200 group-hover:scale-105"
      >
        <span
          className={classNames(
            "text-tiny font-bold tracking-widest",
            shines.leaf ? "shine-text" : "text-text-secondary",
          )}
        >
          {weekday}
        </span>
        <span
          className={classNames(
            "text-[26px] leading-tight font-bold tabular-nums",
            shines.leaf && "shine-text",
          )}
        >
          {day}
        </span>
      </div>
      <div className="grid min-w-0 grow grid-cols-1 content-start gap-1.5 py-1 text-label">
        <div>
          <h3 className="flex items-center gap-2 text-[calc(var(--text-body)*1.07)] font-semibold">
            {mark}
            <Link
              to={entryRoute(entry)}
              draggable={false}
              className={classNames(
                "truncate after:absolute after:inset-0 after:rounded-card focus-visible:outline-none focus-visible:after:outline-2 focus-visible:after:outline-accent-text",
                shines.title && "shine-text",
              )}
            >
              {title}
            </Link>
          </h3>
          <p className="text-small text-text-secondary">{formatFeedDateTime(entry, lang)}</p>
        </div>
        {children}
      </div>
    </article>
  );
}

export function PlaceLine({ name }: { name: unknown }) {
  if (typeof name !== "string" || !name.trim()) return null;
  return (
    <p className="flex items-center gap-1.5 text-small text-text-secondary">
      <MapPin aria-hidden="true" className="size-3.5 shrink-0" />
      <span className="truncate">{name}</span>
    </p>
  );
}
