import { ChevronRight, Trophy } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { fill, pick } from "#/lib/text";
import type { SeasonRecord } from "../context";
import { SEASON_LIVE_TEXTS, seasonName } from "../seasonTexts";

/** Says that a season runs, to somebody who hasn't joined it. */
export function SeasonJoinBanner({ season, onClick }: { season: SeasonRecord; onClick: () => void }) {
  const { lang } = useLanguage();
  return (
    <button
      type="button"
      aria-haspopup="dialog"
      onClick={onClick}
      className="relative card flex min-h-14 w-full animate-fade items-center gap-3 overflow-hidden px-4 py-3 text-left transition duration-150 hover:border-warm/60 active:scale-[0.99]"
    >
      <Trophy
        aria-hidden="true"
        className="absolute -right-2 -bottom-5 size-24 -rotate-12 text-warm opacity-[0.07]"
      />
      <Trophy aria-hidden="true" className="size-5 shrink-0 text-warm" />
      <span className="min-w-0 grow text-label font-semibold">
        {fill(pick(lang, SEASON_LIVE_TEXTS), { name: seasonName(season, lang) })}
      </span>
      <ChevronRight aria-hidden="true" className="size-5 shrink-0 text-text-tertiary" />
    </button>
  );
}
