import { type ReactNode, useEffect, useState } from "react";
import { TIMINGS } from "#/lib/config";
import { sendWindowEvent } from "#/lib/events";
import { PopupScheduleContext, type PopupSchedule } from "./context";

declare global {
  interface Window {
    /** When the journal was first opened since the page was loaded; for views that missed the announcement. */
    _popupSchedulerStartTime?: number;
  }
}

const NOTHING_DUE: PopupSchedule = {
  showTourWelcome: false,
  canShowWeeklyReflection: false,
  canShowMonthlyReflection: false,
};

const DELAYS: Record<keyof PopupSchedule, number> = {
  showTourWelcome: TIMINGS.TOUR_DELAY,
  canShowWeeklyReflection: TIMINGS.WEEKLY_REFLECTION_DELAY,
  canShowMonthlyReflection: TIMINGS.MONTHLY_REFLECTION_DELAY,
};

/** One-shot timers that start at each unlock. */
function usePopupScheduleTimers(): PopupSchedule {
  const [due, setDue] = useState(NOTHING_DUE);
  useEffect(() => {
    const now = Date.now();
    window._popupSchedulerStartTime ??= now;
    sendWindowEvent("popupScheduler:timers", {
      tourWelcome: now + TIMINGS.TOUR_DELAY,
      reflectionPrompt: now + TIMINGS.REFLECTION_PROMPT_DELAY,
      weeklyReflection: now + TIMINGS.WEEKLY_REFLECTION_DELAY,
      monthlyReflection: now + TIMINGS.MONTHLY_REFLECTION_DELAY,
    });
    const timers = Object.entries(DELAYS).map(([prompt, delay]) =>
      setTimeout(() => setDue((before) => ({ ...before, [prompt]: true })), delay),
    );
    return () => timers.forEach(clearTimeout);
  }, []);
  return due;
}

export function PopupSchedulerProvider({ children }: { children: ReactNode }) {
  return <PopupScheduleContext value={usePopupScheduleTimers()}>{children}</PopupScheduleContext>;
}
