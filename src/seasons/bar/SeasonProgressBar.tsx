import { ChevronRight, Trophy } from "lucide-react";
import { type CSSProperties, useEffect, useRef, useState } from "react";
import { useUserSession } from "#/account/session";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { sendWindowEvent } from "#/lib/events";
import { fill, pick } from "#/lib/text";
import type { SeasonParticipation, SeasonRecord, SeasonsValue, SeasonTier } from "../context";
import { QUEST_TEXTS } from "../quests/questTexts";
import { daysLeft, SEASON_BAR_TEXTS, seasonName } from "../seasonTexts";
import { isClaimed, isReached, nextTier, wayDone } from "../tiers";
import { SeasonTierNode } from "./SeasonTierNode";
import "../seasons.css";

const SeasonRewardsModal = lateView(
  async () => (await import("../offer/SeasonRewardsModal")).SeasonRewardsModal,
  { waiting: null },
);
const SeasonClaimModal = lateView(async () => (await import("./SeasonClaimModal")).SeasonClaimModal, {
  waiting: null,
  failed: null,
});

interface SeasonProgressBarProps {
  season: SeasonRecord;
  participation: SeasonParticipation;
  onClaimReward: SeasonsValue["claimReward"];
  onRefresh: () => Promise<void>;
}

/** How far somebody has come in the season, with a reward to fetch at each tier. */
export function SeasonProgressBar({
  season,
  participation,
  onClaimReward,
  onRefresh,
}: SeasonProgressBarProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, SEASON_BAR_TEXTS);
  const { tiers } = season;
  const points = participation.current_xp ?? 0;
  const days = daysLeft(season.end_date);
  const next = nextTier(tiers, points);
  const missing = (participation.current_tier ?? 0) < 6 && next ? next.xp_required - points : 0;

  const [claiming, setClaiming] = useState<number>();
  // A second press comes before the first has been drawn.
  const isClaiming = useRef(false);
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);
  const [claimed, setClaimed] = useState<SeasonTier>();
  const [isNoticeOpen, setNoticeOpen] = useState(false);
  const [wasRefused, setRefused] = useState(false);
  const needsLogin = !useUserSession().isLoggedIn && wasRefused;
  const [areRewardsOpen, setRewardsOpen] = useState(false);

  const claim = async (tier: SeasonTier) => {
    if (isClaiming.current) return;
    isClaiming.current = true;
    setClaiming(tier.tier_number);
    setRefused(false);
    try {
      const answer = await onClaimReward(tier.tier_number);
      if (answer && !("error" in answer)) {
        setClaimed(tier);
        setNoticeOpen(true);
        // The notice tells the level of its points. Whoever has left the page gets none.
        if (!isHere.current && tier.reward_type === "xp") sendWindowEvent("level-xp-external-update");
      }
      setRefused(answer !== null && "error" in answer && answer.error === "login_required");
      await onRefresh();
    } catch (error) {
      console.error("Failed to claim reward:", errorName(error));
    } finally {
      isClaiming.current = false;
      setClaiming(undefined);
    }
  };

  return (
    <section aria-label={seasonName(season, lang)} className="card animate-fade px-3 pt-2 pb-3 sm:px-5">
      <div className="flex items-center justify-between gap-3">
        <button
          type="button"
          aria-haspopup="dialog"
          onClick={() => setRewardsOpen(true)}
          className="-ml-1 flex min-h-11 min-w-0 items-center gap-2 rounded-control px-1 text-left"
        >
          <Trophy aria-hidden="true" className="size-5 shrink-0 text-warm" />
          <span className="min-w-0 leading-tight">
            <strong className="block text-label font-semibold wrap-anywhere">
              {seasonName(season, lang)}
            </strong>
            <span className="text-small text-text-secondary">
              {days} {days === 1 ? texts.dayLeft : texts.daysLeft}
            </span>
          </span>
          <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-text-tertiary" />
        </button>
        <p className="shrink-0 text-label text-text-secondary">
          XP <strong className="text-text-primary tabular-nums">{points.toLocaleString()}</strong>
        </p>
      </div>
      <ol className="mt-1 grid auto-cols-fr grid-flow-col">
        {tiers.map((tier, i) => {
          const before = tiers[i - 1];
          return (
            <li key={tier.tier_number} className="relative min-w-0">
              {before && (
                <span aria-hidden="true" className="season-track">
                  <span
                    style={
                      {
                        width: `${wayDone(before, tier, points)}%`,
                        "--delay": `${(i - 1) * 100}ms`,
                      } as CSSProperties
                    }
                  />
                </span>
              )}
              <SeasonTierNode
                tier={tier}
                isReached={isReached(tier, participation)}
                isClaimed={isClaimed(tier, participation)}
                isClaiming={claiming === tier.tier_number}
                onClick={() => void claim(tier)}
              />
            </li>
          );
        })}
      </ol>
      <p role="status" className="text-center text-small text-text-secondary empty:hidden">
        {needsLogin
          ? pick(lang, QUEST_TEXTS).loginRequired
          : next &&
            missing > 0 &&
            fill(texts.toNextTier, { points: missing.toLocaleString(), tier: next.tier_number })}
      </p>
      {claimed && (
        <SeasonClaimModal isOpen={isNoticeOpen} onClose={() => setNoticeOpen(false)} tier={claimed} />
      )}
      {areRewardsOpen && (
        <SeasonRewardsModal
          isOpen
          onClose={() => setRewardsOpen(false)}
          season={season}
          participation={participation}
        />
      )}
    </section>
  );
}
