import { useLanguage } from "#/i18n/context";
import { fill, pick } from "#/lib/text";
import type { SeasonRecord } from "../context";
import { daysLeft, HOME_SEASON_TEXTS, seasonName } from "../seasonTexts";

interface SeasonHomeCardProps {
  season: SeasonRecord;
  /** Leads to the offer; absent for those who take part. */
  onJoin?: (() => void) | undefined;
}

/** The season in a few words, where the daily fact else stands. */
export function SeasonHomeCard({ season, onJoin }: SeasonHomeCardProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, HOME_SEASON_TEXTS);
  const name = seasonName(season, lang);
  const text = onJoin ? fill(texts.join, { name }) : texts.participating(name, daysLeft(season.end_date));
  return (
    <section className="relative card animate-fade p-5 transition-colors duration-150 has-[button:hover]:border-warm/60">
      <p className="eyebrow">{texts.eyebrow}</p>
      <h2 className="mt-1.5 text-[calc(var(--base-font-size)*1.4)]">
        {onJoin ? (
          // The whole card is its button.
          <button
            type="button"
            aria-haspopup="dialog"
            onClick={onJoin}
            className="text-left after:absolute after:inset-0 after:rounded-card"
          >
            {name}
          </button>
        ) : (
          name
        )}
      </h2>
      <p className="mt-1 text-text-secondary">{text}</p>
    </section>
  );
}
