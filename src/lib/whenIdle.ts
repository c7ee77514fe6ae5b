const SLICE_MS = 8;
const PAUSE_MS = 16;

/**
 * Runs work while nobody waits for the page. It asks how many milliseconds are left, and comes back for the
 * rest. Answers how to call it off.
 */
export function whenIdle(work: (timeLeft: () => number) => void): () => void {
  if ("requestIdleCallback" in window) {
    const handle = requestIdleCallback((deadline) => work(() => deadline.timeRemaining()));
    return () => cancelIdleCallback(handle);
  }
  // Safari doesn't tell when it is idle: short slices leave room for everything else.
  const timer = setTimeout(() => {
    const end = performance.now() + SLICE_MS;
    work(() => end - performance.now());
  }, PAUSE_MS);
  return () => clearTimeout(timer);
}
