import { useState } from "react";
import { TIMINGS } from "#/lib/config";
import { useWindowEvent, type WindowEvents } from "#/lib/events";

export type PopupDueTimes = WindowEvents["popupScheduler:timers"];

export interface AutoLogoutTimerInfo {
  running: boolean;
  remainingMs: number;
  endAt: number | null;
}

function estimateDueTimes(): PopupDueTimes {
  const start = window._popupSchedulerStartTime ?? Date.now();
  return {
    tourWelcome: start + TIMINGS.TOUR_DELAY,
    reflectionPrompt: start + TIMINGS.REFLECTION_PROMPT_DELAY,
    weeklyReflection: start + TIMINGS.WEEKLY_REFLECTION_DELAY,
    monthlyReflection: start + TIMINGS.MONTHLY_REFLECTION_DELAY,
  };
}

/** When the first prompts come and the journal locks, followed as long as the settings are open. */
export function useDebugTimers() {
  const [dueTimes, setDueTimes] = useState(estimateDueTimes);
  const [autoLogout, setAutoLogout] = useState<AutoLogoutTimerInfo>();
  useWindowEvent("popupScheduler:timers", (timers: Partial<PopupDueTimes> | undefined) => {
    const given = Object.entries(timers ?? {}).filter(([, time]) => time);
    setDueTimes((present) => ({ ...present, ...Object.fromEntries(given) }));
  });
  useWindowEvent("autoLogout:tick", (tick: Partial<AutoLogoutTimerInfo> | undefined) =>
    setAutoLogout({
      running: Boolean(tick?.running),
      remainingMs: Number(tick?.remainingMs ?? 0),
      endAt: tick?.endAt ?? null,
    }),
  );
  return { dueTimes, autoLogout };
}

export type DebugTimers = ReturnType<typeof useDebugTimers>;
