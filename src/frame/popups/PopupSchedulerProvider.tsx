import type { ReactNode } from "react";
import { PopupScheduleContext, type PopupSchedule } from "./context";

const QUIET: PopupSchedule = {
  showTourWelcome: false,
  canShowWeeklyReflection: false,
  canShowMonthlyReflection: false,
};

export function PopupSchedulerProvider({ children }: { children: ReactNode }) {
  return <PopupScheduleContext value={QUIET}>{children}</PopupScheduleContext>;
}
