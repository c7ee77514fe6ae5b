import { type RefObject, useEffect } from "react";
import { useLatest } from "./useLatest";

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
    document.addEventListener("pointerdown", listener, true);
    document.addEventListener("keyup", onKeyUp, true);
    return () => {
      document.removeEventListener("pointerdown", listener, true);
      document.removeEventListener("keyup", onKeyUp, true);
    };
  }, [element, active, latest]);
}
