/*
 * Defines what a tour step is and the context through which the provider shares the tour's state
 * and operations with its cards.
 */
import { createRequiredContext } from "#/lib/createRequiredContext";

export interface TourStep {
  /**
   * Tells steps apart where the target can't: three steps point at the same calendar.
   */
  id: string;
  page: "home" | "feed" | "journal" | "settings" | "about";
  /** Selector of the element that the step shows. */
  target: string;
  /**
   * Already in one language, unlike the entries of TOUR_STEPS, which hold a text for each
   * language.
   */
  title: string;
  description: string;
}

export interface TourValue {
  isActive: boolean;
  currentStepIndex: number;
  /**
   * Set only while the tour runs.
   */
  currentStep: TourStep | undefined;
  showWelcome: boolean;
  hasCompletedTour: boolean;
  startTour: () => void;
  endTour: () => void;
  nextStep: () => void;
  prevStep: () => void;
  skipTour: () => void;
  dismissWelcome: () => void;
  setShowWelcome: (show: boolean) => void;
}

/**
 * The message is meant for a useTour call outside the provider.
 */
export const [TourContext, useTour, useOptionalTour] = createRequiredContext<TourValue>(
  "useTour must be used within a TourProvider",
);
