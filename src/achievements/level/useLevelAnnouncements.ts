import { useCallback, useEffect, useState } from "react";
import { LEVEL_SYSTEM } from "#/lib/config";
import { useTurn } from "#/frame/turns/useTurn";
import { type LevelUp, levelUpsBetween } from "./levels";

const TOAST_MS = LEVEL_SYSTEM.ANIMATION.duration;
/** When the overlay hasn't reported its own end by then, it is taken for over. */
const OVERLAY_LIMIT_MS = 5000;
const PAUSE_MS = 300;

/** Shows one level after another: the next one comes when the present one has gone. */
export function useLevelAnnouncements() {
  const [queue, setQueue] = useState<readonly LevelUp[]>([]);
  const [isVisible, setVisible] = useState(true);
  const next = queue[0];
  const isTurn = useTurn(next?.isRankUp ? "newRank" : "levelUp", next !== undefined);
  const current = isTurn ? next : undefined;

  const announce = useCallback((oldLevel: number, newLevel: number) => {
    const levelUps = levelUpsBetween(oldLevel, newLevel);
    if (levelUps.length > 0) setQueue((waiting) => [...waiting, ...levelUps]);
  }, []);
  const hide = useCallback(() => setVisible(false), []);

  useEffect(() => {
    if (!current || !isVisible) return;
    const timer = setTimeout(hide, current.isRankUp ? OVERLAY_LIMIT_MS : TOAST_MS);
    return () => clearTimeout(timer);
  }, [current, isVisible, hide]);

  useEffect(() => {
    if (isVisible) return;
    const timer = setTimeout(() => {
      setQueue((waiting) => waiting.slice(1));
      setVisible(true);
    }, PAUSE_MS);
    return () => clearTimeout(timer);
  }, [isVisible]);

  return { current, isVisible, announce, hide };
}
