import type { ReactNode } from "react";
import { TourContext, type TourValue } from "./context";

const QUIET: TourValue = {
  isActive: false,
  currentStepIndex: 0,
  currentStep: undefined,
  showWelcome: false,
  hasCompletedTour: false,
  startTour: () => undefined,
  endTour: () => undefined,
  nextStep: () => undefined,
  prevStep: () => undefined,
  skipTour: () => undefined,
  dismissWelcome: () => undefined,
  setShowWelcome: () => undefined,
};

export function TourProvider({ children }: { children: ReactNode }) {
  return <TourContext value={QUIET}>{children}</TourContext>;
}
