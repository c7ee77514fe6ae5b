import { type CSSProperties, useEffect, useState } from "react";
import { Capacitor } from "@capacitor/core";
import { isPhone } from "#/lib/isPhone";
import { useMediaQuery, WIDE_WINDOW } from "#/lib/useMediaQuery";
import { onKeyboardChange } from "#/platform/keyboard";

const FINGERS = "(pointer: coarse)";
/** The focus is nowhere for a moment when it moves from field to field. */
const AFTER_BLUR_MS = 50;

const isWriting = (): boolean => {
  const element = document.activeElement;
  return (
    element instanceof HTMLElement &&
    (element.isContentEditable || element.matches('textarea, input:not([type="file"])'))
  );
};

/** Somebody writes with a keyboard that covers half the window. */
function useSoftKeyboard(): boolean {
  const [writes, setWrites] = useState(isWriting);
  const isNarrow = !useMediaQuery(WIDE_WINDOW);
  const hasFingers = useMediaQuery(FINGERS);
  useEffect(() => {
    const look = () => setWrites(isWriting());
    let timer: ReturnType<typeof setTimeout>;
    const lookSoon = () => {
      timer = setTimeout(look, AFTER_BLUR_MS);
    };
    document.addEventListener("focusin", look);
    document.addEventListener("focusout", lookSoon);
    return () => {
      clearTimeout(timer);
      document.removeEventListener("focusin", look);
      document.removeEventListener("focusout", lookSoon);
    };
  }, []);
  return writes && (isNarrow || hasFingers);
}

/** Where the bar floats: beside the sidebar, above the tab bar, or on top of the keyboard. */
export function useBarPlace(): { style: CSSProperties; isCovered: boolean } {
  const isWide = useMediaQuery(WIDE_WINDOW);
  const hasSoftKeyboard = useSoftKeyboard();
  const [coveredByKeyboard, setCoveredByKeyboard] = useState<number>();
  useEffect(() => onKeyboardChange(setCoveredByKeyboard), []);

  const isCovered = isPhone() && !Capacitor.isNativePlatform() && hasSoftKeyboard;
  const zIndex = isPhone() ? 30 : 50;
  if (isWide) {
    const left = "calc(var(--sidebar-width, 18rem) + 16px)";
    return { isCovered, style: { left, bottom: 16, transition: "left 0.28s", zIndex } };
  }
  return {
    isCovered,
    style: {
      left: "calc(env(safe-area-inset-left) + 12px)",
      bottom:
        coveredByKeyboard === undefined ? "calc(env(safe-area-inset-bottom) + 88px)" : coveredByKeyboard + 12,
      transition: "bottom 0.25s",
      zIndex,
    },
  };
}
