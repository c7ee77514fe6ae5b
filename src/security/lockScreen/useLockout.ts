import { useCallback, useEffect, useMemo, useState } from "react";
import { api } from "#/bridge/api";
import type { LockoutStatus } from "#/bridge/contract/lock";
import { formatCountdown } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";

const OPEN: LockoutStatus = { isLocked: false, remainingMs: 0, failedAttempts: 0 };

export interface Lockout {
  /** The bridge has said whether a wait is still running. */
  isKnown: boolean;
  isLocked: boolean;
  remainingMs: number;
  failedAttempts: number;
  /** Asks before anything is checked: a page that has just started knows of no wait. No answer, no wait. */
  isWaiting: () => Promise<boolean>;
  recordFailure: () => Promise<void>;
  reset: () => Promise<void>;
}

/** Counts failed unlocks through the bridge and counts a wait down. Without its answer nothing is locked. */
export function useLockout(): Lockout {
  const [status, setStatus] = useState(OPEN);
  const [endsAt, setEndsAt] = useState(0);
  const [isKnown, setIsKnown] = useState(false);

  const take = useCallback(async (answer: () => Promise<LockoutStatus | undefined>) => {
    try {
      const next = await answer();
      if (!next || typeof next !== "object") return;
      setStatus(next);
      setEndsAt(Date.now() + next.remainingMs);
      return next;
    } catch {
      // The last known status stands.
    }
  }, []);

  useEffect(() => {
    const ask = () => take(() => api().lockout.status());
    void ask().then(() => setIsKnown(true));
    // Somebody may have tried in another window meanwhile: its wait holds here too.
    const askAgain = () => void ask();
    window.addEventListener("focus", askAgain);
    return () => window.removeEventListener("focus", askAgain);
  }, [take]);

  const isLocked = status.isLocked && status.remainingMs > 0;
  useInterval(
    () =>
      setStatus((last) => {
        // A page that slept catches up with the clock.
        const remainingMs = Math.max(0, Math.min(last.remainingMs - 1000, endsAt - Date.now()));
        return { ...last, remainingMs, isLocked: remainingMs > 0 };
      }),
    isLocked ? 1000 : null,
  );

  return useMemo(
    () => ({
      isKnown,
      isLocked,
      remainingMs: status.remainingMs,
      failedAttempts: status.failedAttempts,
      isWaiting: async () => (await take(() => api().lockout.status()))?.isLocked === true,
      recordFailure: async () => {
        await take(() => api().lockout.recordFailure());
      },
      reset: async () => {
        await take(async () => {
          setStatus(OPEN);
          await api().lockout.reset();
          return OPEN;
        });
      },
    }),
    [isKnown, isLocked, status, take],
  );
}

/** "01:00"; a started second counts as a whole one. */
export const formatWait = (ms: number): string => formatCountdown(Math.ceil(ms / 1000) * 1000);
