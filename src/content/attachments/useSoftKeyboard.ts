import { Capacitor } from "@capacitor/core";
import { useEffect, useState } from "react";
import { isPhone } from "#/lib/isPhone";
import { useMediaQuery, WIDE_WINDOW } from "#/lib/useMediaQuery";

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

/** Somebody writes in a phone's browser, where the keyboard covers half the window. The app shows the bar on top of it. */
export function useSoftKeyboard(): boolean {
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
  return isPhone() && !Capacitor.isNativePlatform() && writes && (isNarrow || hasFingers);
}
