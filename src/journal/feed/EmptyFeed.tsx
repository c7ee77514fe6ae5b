import { SearchX } from "lucide-react";
import { useAchievements } from "#/achievements/store/context";
import { PixelDino } from "#/frame/dino/PixelDino";
import { petTheDino } from "#/frame/dino/petTheDino";
import { leaveFor } from "#/frame/leaveFor";
import { useLanguage } from "#/i18n/context";
import { GratitudeIcon } from "#/settings/icons";
import { Button } from "#/ui/Button";

/** Invites to write the first entry. */
export function EmptyFeed() {
  const { t } = useLanguage();
  const { hasAchievement, unlockAchievement } = useAchievements();
  return (
    <section className="flex grow flex-col items-center justify-center py-10 text-center">
      <PixelDino
        size="lg"
        speechBubble={hasAchievement("dino_whisperer") ? "💚" : t("feed.dinoBubble")}
        onClick={() => petTheDino(unlockAchievement)}
      />
      <h2 className="mt-4">{t("feed.noEntriesTitle")}</h2>
      <p className="mt-1 mb-6 text-text-secondary">{t("feed.noEntriesText")}</p>
      <Button onClick={() => void leaveFor("/journal")}>
        <GratitudeIcon />
        {t("home.newEntry")}
      </Button>
    </section>
  );
}

export function NothingFound({ onClear }: { onClear: () => void }) {
  const { t } = useLanguage();
  return (
    <section className="flex flex-col items-center pt-20 pb-12 text-center">
      <span className="mb-4 grid size-16 place-items-center rounded-full bg-accent-muted text-accent-text">
        <SearchX aria-hidden="true" className="size-7" />
      </span>
      <h2>{t("feed.noEntriesFound")}</h2>
      <p className="mt-1 mb-6 text-text-secondary">{t("feed.tryDifferentSearch")}</p>
      <Button look="quiet" onClick={onClear}>
        {t("feed.clearFilters")}
      </Button>
    </section>
  );
}
