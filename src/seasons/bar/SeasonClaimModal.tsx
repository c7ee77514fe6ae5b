import { Crown } from "lucide-react";
import { type CSSProperties, useEffect } from "react";
import { createPortal } from "react-dom";
import { accessoryName } from "#/avatar/builder/accessoryRows";
import { useLanguage } from "#/i18n/context";
import { sendWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { fill, pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";
import { LAYERS } from "#/ui/layers";
import type { SeasonTier } from "../context";
import { SEASON_BAR_TEXTS } from "../seasonTexts";
import { formatRewardLabel, isFinal, rewardIcon } from "../tiers";
import "../seasons.css";

const SHOWN_MS = 4000;
const COLORS = { xp: "#3b82f6", quillets: "#ec4899", avatar: "#a855f7" };
const SPARKS = Array.from({ length: 12 }, (_, i) => i * 30);

interface SeasonClaimModalProps {
  isOpen: boolean;
  onClose: () => void;
  tier: SeasonTier | undefined;
}

/** A word of joy when a reward has come. It leaves by itself. */
export function SeasonClaimModal({ isOpen, onClose, tier }: SeasonClaimModalProps) {
  const close = useLatest(onClose);
  useEffect(() => {
    if (!isOpen || !tier) return undefined;
    const timer = setTimeout(() => close.current(), SHOWN_MS);
    return () => {
      clearTimeout(timer);
      // The points are booked; the level tells of them once this has left.
      if (tier.reward_type === "xp") setTimeout(() => sendWindowEvent("level-xp-external-update"), 300);
    };
  }, [isOpen, tier, close]);
  if (!isOpen || !tier) return null;
  return <ClaimNotice tier={tier} onClose={onClose} />;
}

/** What the reward is called. */
function useRewardText(tier: SeasonTier): string {
  const { lang, t } = useLanguage();
  if (tier.reward_type !== "avatar") return formatRewardLabel(tier);
  const id = tier.reward_avatar_id ?? "";
  const name = accessoryName(id);
  if (!name) return id.replaceAll("-", " ") || "Avatar";
  return typeof name === "string" ? t(name) : pick(lang, name);
}

function ClaimNotice({ tier, onClose }: { tier: SeasonTier; onClose: () => void }) {
  const texts = pick(useLanguage().lang, SEASON_BAR_TEXTS);
  const reward = useRewardText(tier);
  const isLast = isFinal(tier);
  const color = isLast ? "#f59e0b" : COLORS[tier.reward_type];
  return createPortal(
    <div
      style={{ zIndex: LAYERS.levelToast, "--notice": color } as CSSProperties}
      className={`pointer-events-none fixed inset-x-4 flex justify-center ${
        isPhone() ? "top-[calc(env(safe-area-inset-top)+72px)]" : "top-4"
      }`}
    >
      <button type="button" onClick={onClose} className="season-notice">
        <span aria-hidden="true" className="season-notice__icon">
          {isLast ? <Crown className="size-7" /> : rewardIcon(tier, "size-7")}
        </span>
        <span role="status" className="min-w-0 text-left leading-tight">
          <span className="block text-label">{texts.received}</span>
          <strong className="season-notice__reward">{reward}</strong>
          <span className="block text-small text-slate-300">
            {isLast ? texts.finalTier : fill(texts.tier, { tier: tier.tier_number })}
          </span>
        </span>
        <span aria-hidden="true" className="season-notice__sparks">
          {SPARKS.map((degrees) => (
            <i key={degrees} style={{ "--direction": `${degrees}deg` } as CSSProperties} />
          ))}
        </span>
      </button>
    </div>,
    document.body,
  );
}
