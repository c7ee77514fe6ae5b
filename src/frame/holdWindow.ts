import { isPhone } from "#/lib/isPhone";

/** Whoever tries again so soon after that has been told, and means it. */
const SECOND_TRY_MS = 60_000;

/**
 * Holds the window while closing it, or loading it anew, would lose something. A browser asks whoever does that.
 * A desktop host shows no question and just stays open: there `finish` stores it, and the next try closes the
 * window. `finish` tells when it can't. Answers how to let go of the window.
 */
export function holdWindow(isUnfinished: () => boolean, finish: () => Promise<unknown>): () => void {
  let failedAt = -Infinity;

  const finishSoon = async () => {
    try {
      await finish();
    } catch (error) {
      console.error("What holds the window couldn't be stored:", error);
    }
    if (isUnfinished()) failedAt = Date.now();
  };
  const hold = (event: BeforeUnloadEvent) => {
    if (!isUnfinished() || Math.abs(Date.now() - failedAt) < SECOND_TRY_MS) return;
    event.preventDefault();
    if (!isPhone()) void finishSoon();
  };
  window.addEventListener("beforeunload", hold);
  return () => window.removeEventListener("beforeunload", hold);
}
