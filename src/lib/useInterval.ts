import { useEffect } from "react";
import { useLatest } from "./useLatest";

/** Calls back every `ms` milliseconds; not at all while `ms` is null. */
export function useInterval(callback: () => void, ms: number | null): void {
  const latest = useLatest(callback);
  useEffect(() => {
    if (ms === null) return;
    const timer = setInterval(() => latest.current(), ms);
    return () => clearInterval(timer);
  }, [ms, latest]);
}
