import { Check, Crown, Gift, Sparkles } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { Spinner } from "#/ui/Spinner";
import type { SeasonTier } from "../context";
import { SEASON_REWARD_TEXTS } from "../seasonTexts";
import { formatRewardLabel, isFinal } from "../tiers";
import "../seasons.css";

interface SeasonTierNodeProps {
  tier: SeasonTier;
  isReached: boolean;
  isClaimed: boolean;
  /** Its reward is on its way. */
  isClaiming?: boolean;
  onClick: () => void;
}

/** One tier of the bar. It can be pressed while its reward waits. */
export function SeasonTierNode({ tier, isReached, isClaimed, isClaiming, onClick }: SeasonTierNodeProps) {
  const texts = pick(useLanguage().lang, SEASON_REWARD_TEXTS);
  const isClaimable = isReached && !isClaimed;
  const Icon = isClaimed ? Check : isFinal(tier) ? Crown : Gift;
  const reward = formatRewardLabel(tier) || texts.avatarItem;
  const name = `${texts.tier} ${tier.tier_number}: ${isClaimed ? texts.claimed : reward}`;
  return (
    <button
      type="button"
      disabled={!isClaimable}
      aria-busy={isClaiming}
      aria-label={name}
      title={name}
      onClick={onClick}
      className={classNames(
        "relative flex min-h-14 w-full flex-col items-center gap-0.5 rounded-control pt-1 transition duration-150",
        isClaimable && !isClaiming && "season-bob hover:scale-110 active:scale-95",
      )}
    >
      <span
        className={classNames(
          "relative grid size-8 place-items-center rounded-full border",
          isClaimable && "border-transparent bg-text-primary text-text-inverse",
          isClaimed && "border-transparent bg-accent-muted text-text-secondary",
          !isReached && "border-line bg-field text-text-tertiary",
        )}
      >
        {isClaiming ? (
          <Spinner className="size-4 border-2 border-current border-t-transparent" />
        ) : (
          <Icon aria-hidden="true" className="size-4" />
        )}
        {isClaimable && !isClaiming && (
          <Sparkles
            aria-hidden="true"
            className="absolute -top-1.5 -right-1.5 size-4 animate-pulse text-warm"
          />
        )}
      </span>
      <span
        aria-hidden="true"
        className={classNames(
          "text-tiny tabular-nums",
          isReached ? "text-text-primary" : "text-text-tertiary",
        )}
      >
        {isFinal(tier) ? "★" : tier.tier_number}
      </span>
    </button>
  );
}
