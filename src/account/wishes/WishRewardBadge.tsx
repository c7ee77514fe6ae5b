import { Gift } from "lucide-react";
import { useState } from "react";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import type { WishReward } from "./wishService";
import { REWARD_BADGE_TEXTS } from "./wishTexts";
import "./wishes.css";

interface WishRewardBadgeProps {
  rewards: readonly WishReward[];
  onClaim: (reward: WishReward) => void;
  lang: string;
}

/** Calls for attention until it is pressed, then shows what there is to fetch. */
export function WishRewardBadge({ rewards, onClaim, lang }: WishRewardBadgeProps) {
  const texts = pick(lang, REWARD_BADGE_TEXTS);
  const [isOpen, setOpen] = useState(false);
  const [wasPressed, setPressed] = useState(false);
  return (
    <>
      <button
        type="button"
        title={texts.heading}
        aria-label={`${texts.heading} ${rewards.length} ${texts.available}`}
        aria-expanded={isOpen}
        onClick={() => {
          setPressed(true);
          setOpen(!isOpen);
        }}
        className={classNames(
          "relative grid size-11 shrink-0 place-items-center rounded-full bg-purple-600 text-white max-sm:-order-3",
          !wasPressed && "wish-reward-wiggle",
        )}
      >
        <Gift className="size-5" />
        <span
          aria-hidden="true"
          className="absolute -top-1 -right-1 min-w-5 rounded-full bg-danger-fill px-1 text-center text-tiny font-semibold"
        >
          {rewards.length}
        </span>
      </button>
      {isOpen && (
        <section className="absolute top-full left-4 z-20 mt-1 max-h-[50dvh] w-80 max-w-[calc(100%-32px)] animate-rise overflow-y-auto rounded-card border border-line bg-bg-50 p-4 text-label shadow-float">
          <h3 className="text-body font-semibold">{texts.heading}</h3>
          <p className="text-text-secondary">
            {rewards.length} {texts.available}
          </p>
          <ul className="mt-3 flex flex-col gap-3">
            {rewards.map((reward) => {
              const { id, title, reward_type, xp_reward = 0, implemented_in_version: version } = reward;
              const hasAvatar = reward_type === "avatar" || reward_type === "both";
              return (
                <li key={id} className="border-t border-line pt-3">
                  <p className="font-semibold wrap-anywhere">{title}</p>
                  <p className="flex flex-wrap gap-x-3 text-text-secondary">
                    {reward_type !== "avatar" && xp_reward > 0 && <span>+{xp_reward} XP</span>}
                    {hasAvatar && <span>{texts.avatar}</span>}
                    {version && <span>v{version}</span>}
                  </p>
                  <Button className="mt-2 w-full" onClick={() => onClaim(reward)}>
                    {texts.claim}
                  </Button>
                </li>
              );
            })}
          </ul>
        </section>
      )}
    </>
  );
}
