import { type RefObject, useEffect } from "react";
import { useLatest } from "./useLatest";

/** Calls back when something outside the element is pressed. */
export function useOutsidePress(
  element: RefObject<Element | null>,
  onPress: (event: PointerEvent) => void,
  active = true,
): void {
  const latest = useLatest(onPress);
  useEffect(() => {
    if (!active) return;
    const listener = (event: PointerEvent) => {
      if (!element.current?.contains(event.target as Node)) latest.current(event);
    };
    document.addEventListener("pointerdown", listener, true);
    return () => document.removeEventListener("pointerdown", listener, true);
  }, [element, active, latest]);
}
