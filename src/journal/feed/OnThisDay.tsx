import { CalendarHeart } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import type { JournalEntry } from "../entry";
import { entranceDelay } from "./entranceDelay";
import { EntryCard } from "./EntryCard";
import { FeedContentPreview } from "./FeedContentPreview";
import { entryTitle } from "./feedCardTitle";
import type { FeedItem } from "./feedList";
import { readingOf } from "./readings";
import { dotTone, readMood } from "./tones";

/** What was written on this day a year ago. */
export function OnThisDay({ day, items }: { day: string; items: readonly FeedItem[] }) {
  const { t } = useLanguage();
  return (
    <section className="grid grid-cols-1 gap-3" aria-labelledby="on-this-day">
      <div className="flex items-center gap-3 px-1">
        <CalendarHeart aria-hidden="true" data-tone="memory" className="tone-icon size-6" />
        <div>
          <h2 id="on-this-day" className="text-body font-semibold">
            {t("feed.onThisDay")}
          </h2>
          <p className="text-small text-text-secondary tabular-nums">{day}</p>
        </div>
      </div>
      {items.map(({ entry }, index) => (
        <div key={entry.id} style={entranceDelay(index)}>
          <OnThisDayCard entry={entry} isFirst={index === 0} />
        </div>
      ))}
    </section>
  );
}

function OnThisDayCard({ entry, isFirst }: { entry: JournalEntry; isFirst: boolean }) {
  const { t } = useLanguage();
  const mood = readMood(entry);
  const dot = dotTone(entry);
  return (
    <EntryCard
      entry={entry}
      title={entryTitle(entry.title, t)}
      tone={mood}
      leafTone={mood ?? "memory"}
      mark={dot && <span data-tone={dot} className="tone-dot size-2 shrink-0" />}
      tourTarget={isFirst ? "entry-card" : undefined}
    >
      <FeedContentPreview summary={readingOf(entry).summary} isShort />
    </EntryCard>
  );
}
