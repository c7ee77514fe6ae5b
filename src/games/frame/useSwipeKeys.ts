import { useEffect } from "react";

const LONGEST_MS = 600;
const SHORTEST_SWIPE = 24;

function keyOf(dx: number, dy: number): string {
  if (Math.max(Math.abs(dx), Math.abs(dy)) < SHORTEST_SWIPE) return "Enter";
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? "ArrowRight" : "ArrowLeft";
  return dy > 0 ? "ArrowDown" : "ArrowUp";
}

/** Turns swipes anywhere in the window into arrow keys, and a tap beside the controls into Enter. */
export function useSwipeKeys(isOn = true): void {
  useEffect(() => {
    if (!isOn) return;
    let start: { x: number; y: number; at: number } | undefined;
    const begin = ({ touches: [touch] }: TouchEvent) => {
      if (touch) start = { x: touch.clientX, y: touch.clientY, at: Date.now() };
    };
    const end = ({ changedTouches: [touch], target }: TouchEvent) => {
      if (!touch || !start || Date.now() - start.at > LONGEST_MS) return;
      const key = keyOf(touch.clientX - start.x, touch.clientY - start.y);
      if (key === "Enter" && target instanceof Element && target.closest("button, input, a")) return;
      window.dispatchEvent(new KeyboardEvent("keydown", { key, cancelable: true }));
    };
    window.addEventListener("touchstart", begin, { passive: true });
    window.addEventListener("touchend", end, { passive: true });
    return () => {
      window.removeEventListener("touchstart", begin);
      window.removeEventListener("touchend", end);
    };
  }, [isOn]);
}
