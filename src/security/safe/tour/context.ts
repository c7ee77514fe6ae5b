import { createContext, useContext } from "react";
import type { SafeTourStep } from "./steps";

export interface SafeTourState {
  isActive: boolean;
  currentStepIndex: number;
  showWelcome: boolean;
  hasCompletedTour: boolean;
}

export interface SafeTourValue extends SafeTourState {
  currentStep: SafeTourStep | undefined;
  startTour: () => void;
  endTour: () => void;
  nextStep: () => void;
  prevStep: () => void;
  skipTour: () => void;
  dismissWelcome: () => void;
  /** The notes are on the screen: a newcomer is asked a little later. */
  offerTour: () => void;
  /** The notes have gone from the screen; the tour can be offered again. */
  putAwayTour: () => void;
  /** Says who is asked before the tour takes the window over. */
  askBeforeStart: (mayStart: () => Promise<boolean>) => void;
}

export const SafeTourContext = createContext<SafeTourValue | null>(null);

const doNothing = () => undefined;
const NO_TOUR: SafeTourValue = {
  isActive: false,
  currentStepIndex: 0,
  showWelcome: false,
  hasCompletedTour: true,
  currentStep: undefined,
  startTour: doNothing,
  endTour: doNothing,
  nextStep: doNothing,
  prevStep: doNothing,
  skipTour: doNothing,
  dismissWelcome: doNothing,
  offerTour: doNothing,
  putAwayTour: doNothing,
  askBeforeStart: doNothing,
};

export function useSafeTour(): SafeTourValue {
  const value = useContext(SafeTourContext);
  if (value) return value;
  console.warn("useSafeTour used outside SafeTourProvider, returning defaults");
  return NO_TOUR;
}
