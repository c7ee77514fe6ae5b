import { Gift, Zap } from "lucide-react";
import type { ReactNode } from "react";
import type { SeasonParticipation, SeasonTier } from "./context";
import { QuilletGlyph } from "./QuilletIcon";

export const isFinal = ({ tier_number }: SeasonTier): boolean => tier_number === 6;

export const isReached = ({ tier_number }: SeasonTier, participation?: SeasonParticipation): boolean =>
  (participation?.current_tier ?? 0) >= tier_number;

export const isClaimed = ({ tier_number }: SeasonTier, participation?: SeasonParticipation): boolean =>
  participation?.[`tier_${tier_number}_claimed`] === 1;

/** How much a tier pays; nothing for a thing that can be worn. */
export function formatRewardLabel({ reward_type, reward_xp = 0, reward_quillets = 0 }: SeasonTier): string {
  if (reward_type === "xp") return `+${reward_xp} XP`;
  return reward_type === "quillets" ? `+${reward_quillets} ✨` : "";
}

export function rewardIcon({ reward_type }: SeasonTier, className: string): ReactNode {
  if (reward_type === "xp") return <Zap aria-hidden="true" className={className} />;
  if (reward_type === "quillets") return <QuilletGlyph className={className} />;
  return <Gift aria-hidden="true" className={className} />;
}

/** The tier that comes next; the last one when all are reached. */
export const nextTier = (tiers: SeasonTier[], points: number): SeasonTier | undefined =>
  tiers.find(({ xp_required }) => xp_required > points) ?? tiers.at(-1);

/** How much of the way between two neighbouring tiers is done, in percent. */
export function wayDone(from: SeasonTier, to: SeasonTier, points: number): number {
  if (points >= to.xp_required) return 100;
  if (points <= from.xp_required) return 0;
  return ((points - from.xp_required) / (to.xp_required - from.xp_required)) * 100;
}
