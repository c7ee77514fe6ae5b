import { LAYERS } from "#/ui/layers";
import "./level.css";
import { type CSSProperties, useEffect, useState } from "react";
import { createPortal } from "react-dom";
import { useLanguage } from "#/i18n/context";
import { getRankForLevel, LEVEL_SYSTEM } from "#/lib/config";
import { useLatest } from "#/lib/useLatest";
import { rankName } from "./levels";
import { RankIcon } from "./RankIcon";

const END_MS = 4000;

interface RankUpOverlayProps {
  isVisible: boolean;
  newLevel: number;
  onComplete: () => void;
}

/** A new rank takes the whole screen, for four seconds. */
export function RankUpOverlay({ isVisible, newLevel, onComplete }: RankUpOverlayProps) {
  const { lang, t } = useLanguage();
  const [isRevealed, setRevealed] = useState(false);
  const latest = useLatest(onComplete);

  useEffect(() => {
    if (!isVisible) return;
    const reveal = setTimeout(() => setRevealed(true), LEVEL_SYSTEM.ANIMATION.splashDuration);
    const end = setTimeout(() => latest.current(), END_MS);
    return () => {
      clearTimeout(reveal);
      clearTimeout(end);
      setRevealed(false);
    };
  }, [isVisible, latest]);
  if (!isVisible) return null;

  const rank = getRankForLevel(newLevel);
  const { color } = rank;
  const emblem = <RankIcon rankId={rank.id} color={color} size="xl" animated />;
  return createPortal(
    <div
      role="status"
      style={{ zIndex: LAYERS.newRank }}
      className="rank-up fixed inset-0 grid place-content-center justify-items-center overflow-hidden bg-black text-center text-white"
    >
      <div
        aria-hidden="true"
        className="rank-up__glow absolute inset-0"
        style={{ background: `radial-gradient(circle, ${color}22, transparent 60%)` }}
      />
      {!isRevealed && <div className="rank-up__splash relative size-24">{emblem}</div>}
      {isRevealed && (
        <>
          <div className="rank-up__reveal relative size-24">
            {Array.from({ length: 12 }, (_, i) => (
              <span
                key={i}
                aria-hidden="true"
                className="rank-up__spark"
                style={{ background: color, "--direction": `${i * 30}deg` } as CSSProperties}
              />
            ))}
            {emblem}
          </div>
          <p className="relative mt-8 animate-rise">
            <span className="block text-white/80">{t("level.levelUp")}</span>
            <strong className="block text-page" style={{ color }}>
              {t("level.level")} {newLevel}
            </strong>
            <span className="block text-title" style={{ color }}>
              {rankName(rank, lang)}
            </span>
          </p>
        </>
      )}
    </div>,
    document.body,
  );
}
