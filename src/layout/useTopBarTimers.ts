import { useEffect, useRef, useState } from "react";
import { noteText, readStoredText } from "#/lib/storage";
import { useLatest } from "#/lib/useLatest";

const TOP_BAR_AUTO_COLLAPSE_MS = 5000;
const THEME_HOLD_HINT_PROBABILITY = 0.1;
const THEME_HOLD_HINT_MS = 3000;
const HOLD_USED_KEY = "qb_theme_longpress_used";

const knowsThemeHold = (): boolean => readStoredText(HOLD_USED_KEY) === "1";

/** Who has held the theme button once needs no hint any more. */
export const rememberThemeHold = (): void => noteText(HOLD_USED_KEY, "1");

interface TopBarOptions {
  /** Somebody is on the bar by keyboard: it stays as it is. */
  isWalkedThrough: () => boolean;
  onCollapse: () => void;
}

/** The bar folds up after five quiet seconds; now and then it tells about the theme button. */
export function useTopBarTimers(options: TopBarOptions) {
  const [isExpanded, setIsExpanded] = useState(false);
  const [isHintVisible, setIsHintVisible] = useState(false);
  const collapseTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const hintTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latest = useLatest(options);

  const hideHint = () => {
    clearTimeout(hintTimer.current);
    setIsHintVisible(false);
  };
  const collapse = () => {
    clearTimeout(collapseTimer.current);
    hideHint();
    latest.current.onCollapse();
    setIsExpanded(false);
  };
  const startCollapseTimer = () => {
    clearTimeout(collapseTimer.current);
    collapseTimer.current = setTimeout(
      () => (latest.current.isWalkedThrough() ? startCollapseTimer() : collapse()),
      TOP_BAR_AUTO_COLLAPSE_MS,
    );
  };
  useEffect(
    () => () => {
      clearTimeout(collapseTimer.current);
      clearTimeout(hintTimer.current);
    },
    [],
  );

  return {
    isExpanded,
    isHintVisible,
    hideHint,
    collapse,
    expand: () => {
      setIsExpanded(true);
      startCollapseTimer();
      if (knowsThemeHold() || Math.random() >= THEME_HOLD_HINT_PROBABILITY) return;
      setIsHintVisible(true);
      clearTimeout(hintTimer.current);
      hintTimer.current = setTimeout(() => setIsHintVisible(false), THEME_HOLD_HINT_MS);
    },
    /** A press on the open bar gives it another five seconds. */
    keepOpen: () => {
      if (isExpanded) startCollapseTimer();
    },
  };
}
