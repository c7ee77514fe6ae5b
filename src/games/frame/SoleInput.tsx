import { useLayoutEffect } from "react";
import type { Turn } from "#/frame/turns/turns";
import { useHeldTurns } from "#/frame/turns/useTurn";
import { LAYERS } from "#/ui/layers";
import { isForGames } from "./gameKeys";

/** They lie above the games; all else that comes up by itself waits until the last has closed. */
const OVER_GAMES: readonly Turn[] = ["achievement", "riddle"];

/**
 * While it stands, games and picker have the input to themselves: open dialogs can't be used, pages hear no
 * keys, and afterwards whoever was writing writes on. It stands before the games, to see who had the focus.
 */
export function SoleInput() {
  useHeldTurns("games", true, OVER_GAMES);
  useLayoutEffect(() => {
    const giveFocusBack = rememberFocus();
    const wake = silenceOverlays();
    // Pages listen on the document, and the root element comes before it.
    const keep = (event: Event) => {
      if (isForGames(event)) event.stopPropagation();
    };
    document.documentElement.addEventListener("keydown", keep);
    return () => {
      document.documentElement.removeEventListener("keydown", keep);
      wake();
      queueMicrotask(giveFocusBack);
    };
  }, []);
  return null;
}

function rememberFocus(): () => void {
  const { activeElement } = document;
  const selection = getSelection();
  const range = selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : undefined;
  return () => {
    if (!(activeElement instanceof HTMLElement) || !activeElement.isConnected) return;
    activeElement.focus({ preventScroll: true });
    if (!activeElement.isContentEditable || !range || !activeElement.contains(range.startContainer)) return;
    selection?.removeAllRanges();
    selection?.addRange(range);
  };
}

/** Dialogs and toasts hang at the end of the page: those below the games fall silent, later ones too. */
function silenceOverlays(): () => void {
  const silenced = new Set<HTMLElement>();
  const silence = () => {
    for (const element of document.body.children) {
      if (!(element instanceof HTMLElement) || element.inert || element.id === "root") continue;
      if (Number(getComputedStyle(element).zIndex) >= LAYERS.game) continue;
      element.inert = true;
      silenced.add(element);
    }
  };
  silence();
  const observer = new MutationObserver(silence);
  observer.observe(document.body, { childList: true });
  return () => {
    observer.disconnect();
    for (const element of silenced) element.inert = false;
  };
}
