import { memo } from "react";
import { useLanguage } from "#/i18n/context";
import type { JournalEntry } from "../entry";
import { EntryCard, PlaceLine } from "./EntryCard";
import { FeedContentPreview } from "./FeedContentPreview";
import { feedCardTitle } from "./feedCardTitle";
import { FormIcon } from "./FormIcon";
import { readingOf } from "./readings";
import { isHighScore } from "./summary";
import { dotTone, readMood, toneOf } from "./tones";

interface FeedListCardProps {
  entry: JournalEntry;
  tourTarget?: string;
}

export const FeedListCard = memo(function FeedListCard({ entry, tourTarget }: FeedListCardProps) {
  const language = useLanguage();
  const { content, summary, tags } = readingOf(entry);
  const { form } = content;
  const tone = toneOf(form, readMood(entry));
  const isHigh = isHighScore(summary);
  const isCelebrated = form === "monthly" || isHigh;
  const dot = dotTone(entry);
  return (
    <EntryCard
      entry={entry}
      title={feedCardTitle(entry.title, content, language)}
      tone={tone}
      leafTone={tone}
      mark={
        form === "free" ? (
          dot && <span data-tone={dot} className="tone-dot size-2 shrink-0" />
        ) : (
          <FormIcon form={form} className="size-4.5" />
        )
      }
      shines={{ leaf: isCelebrated, border: isCelebrated, title: isHigh }}
      tourTarget={tourTarget}
    >
      <PlaceLine name={entry.locationName} />
      <FeedContentPreview summary={summary} />
      {tags.length > 0 && (
        <p className="flex flex-wrap gap-x-2.5 text-small text-text-secondary">
          {tags.map((tag, i) => (
            <span key={i} className="wrap-anywhere">{`#${tag}`}</span>
          ))}
        </p>
      )}
    </EntryCard>
  );
});
