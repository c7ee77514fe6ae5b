import { createContext } from "react";
import { createRequiredContext } from "#/lib/createRequiredContext";

/** True when the journal opens without a greeting, as it does after a visit to the Safe. */
export const GreetingOverContext = createContext(false);

/** Which start-up prompts are due since the last unlock. */
export interface PopupSchedule {
  showTourWelcome: boolean;
  canShowWeeklyReflection: boolean;
  canShowMonthlyReflection: boolean;
}

/** Which of them may show now. */
export interface PopupCoordinatorValue {
  shouldShowTourWelcome: boolean;
  canShowWeeklyReflection: boolean;
  canShowMonthlyReflection: boolean;
  /** Hides the tour's welcome until the next unlock. */
  dismissTourWelcome: () => void;
}

export const [PopupScheduleContext, usePopupSchedule] = createRequiredContext<PopupSchedule>(
  "usePopupSchedule must be used within a PopupSchedulerProvider",
);
export const [PopupCoordinatorContext, usePopupCoordinator] = createRequiredContext<PopupCoordinatorValue>(
  "usePopupCoordinator must be used within a PopupCoordinatorProvider",
);
