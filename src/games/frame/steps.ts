import { useEffect } from "react";
import { useLatest } from "#/lib/useLatest";

/** Frame times jitter: without this a display of 60 Hz takes 22 steps a second instead of 30. */
const EARLY_MS = 3;

/** Whether the next step is due, by the times of two animation frames. */
export const isStepDue = (now: number, lastStep: number, periodMs: number): boolean =>
  now - lastStep >= periodMs - EARLY_MS;

/** Calls `onFrame` for each picture of the display while the game runs. */
export function useFrames(onFrame: (now: number) => void, isRunning = true): void {
  const latest = useLatest(onFrame);
  useEffect(() => {
    if (!isRunning) return;
    let frame = requestAnimationFrame(function next(now) {
      frame = requestAnimationFrame(next);
      latest.current(now);
    });
    return () => cancelAnimationFrame(frame);
  }, [isRunning, latest]);
}
