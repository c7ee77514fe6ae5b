import type { ReactNode } from "react";
import { PopupCoordinatorContext, type PopupCoordinatorValue } from "./context";

const QUIET: PopupCoordinatorValue = {
  shouldShowTourWelcome: false,
  canShowWeeklyReflection: false,
  canShowMonthlyReflection: false,
  dismissTourWelcome: () => undefined,
};

export function PopupCoordinatorProvider({ children }: { children: ReactNode }) {
  return <PopupCoordinatorContext value={QUIET}>{children}</PopupCoordinatorContext>;
}
