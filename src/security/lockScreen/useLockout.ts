import { useCallback, useEffect, useMemo, useState } from "react";
import { api } from "#/bridge/api";
import type { LockoutStatus } from "#/bridge/contract/lock";
import { useInterval } from "#/lib/useInterval";

const OPEN: LockoutStatus = { isLocked: false, remainingMs: 0, failedAttempts: 0 };

export interface Lockout {
  /** The bridge has said whether a wait is still running. */
  isKnown: boolean;
  isLocked: boolean;
  remainingMs: number;
  failedAttempts: number;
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
    } catch {
      // The last known status stands.
    }
  }, []);

  useEffect(() => {
    void take(() => api().lockout.status()).then(() => setIsKnown(true));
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
      recordFailure: () => take(() => api().lockout.recordFailure()),
      reset: () =>
        take(async () => {
          setStatus(OPEN);
          await api().lockout.reset();
          return OPEN;
        }),
    }),
    [isKnown, isLocked, status, take],
  );
}

/** "01:00"; a started second counts as a whole one. */
export function formatWait(ms: number): string {
  const seconds = Math.max(0, Math.ceil(ms / 1000));
  const twoDigits = (n: number) => String(n).padStart(2, "0");
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}
