import { type RefObject, useEffect } from "react";
import { useLatest } from "./useLatest";

/** What is open, the last at the end. */
const open: ((event: Event) => void)[] = [];

/** Puts away what was opened last, as a press outside does. False when nothing is open. */
export function pressOutside(): boolean {
  const putAway = open.at(-1);
  putAway?.(new Event("pointerdown"));
  return putAway !== undefined;
}

/** Calls back when something outside the element is pressed, or Tab leads there: nothing may cover what has the focus. */
export function useOutsidePress(
  element: RefObject<Element | null>,
  onPress: (event: Event) => void,
  active = true,
): void {
  const latest = useLatest(onPress);
  useEffect(() => {
    if (!active) return;
    const listener = (event: Event) => {
      if (!element.current?.contains(event.target as Node)) latest.current(event);
    };
    const onKeyUp = (event: KeyboardEvent) => {
      if (event.key === "Tab") listener(event);
    };
    open.push(listener);
    document.addEventListener("pointerdown", listener, true);
    document.addEventListener("keyup", onKeyUp, true);
    return () => {
      open.splice(open.indexOf(listener), 1);
      document.removeEventListener("pointerdown", listener, true);
      document.removeEventListener("keyup", onKeyUp, true);
    };
  }, [element, active, latest]);
}
