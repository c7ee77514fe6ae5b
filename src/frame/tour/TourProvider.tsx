/*
 * Holds the state of the guided tour and hands it, with the operations that change it, to
 * everything below through one context. The state lives in a single object that each operation
 * patches; whether the tour was completed is read from storage once, at mount. Ending, skipping
 * and declining the tour all run through the same step, which stores the completion flag and
 * announces it with a window event. The operations read the current step through a ref, so they
 * need not be rebuilt while the tour moves on.
 */
import { type ReactNode, useMemo, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { sendWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { noteFlag, readFlag } from "#/lib/storage";
import { useLatest } from "#/lib/useLatest";
import { focusPage } from "#/ui/focusPage";
import { TourContext, type TourValue } from "./context";
import { TOUR_COMPLETED_KEY } from "./gate";
import { DEFAULT_TOUR_STEPS } from "./steps";

const FINISHED_DELAY_MS = 500;

interface TourState {
  isActive: boolean;
  /**
   * Zero-based, within 0 to DEFAULT_TOUR_STEPS.length - 1. It goes back to 0 whenever the tour
   * starts or ends.
   */
  currentStepIndex: number;
  showWelcome: boolean;
  /**
   * Starts as a copy of the stored flag, then changes with the operations. The achievement gate
   * doesn't look here but reads storage itself.
   */
  hasCompletedTour: boolean;
}

/**
 * Notes the flag at once and sends the event half a second later, so a listener that then asks the
 * achievement gate finds it open. The timer belongs to no component: nothing here cancels it if
 * the provider unmounts.
 */
function rememberCompletion(): void {
  noteFlag(TOUR_COMPLETED_KEY);
  setTimeout(() => sendWindowEvent("tour:finished"), FINISHED_DELAY_MS);
}

export function TourProvider({ children }: { children: ReactNode }) {
  const { checkAndUnlockAchievements } = useAchievements();
  const [state, setState] = useState<TourState>(() => ({
    isActive: false,
    currentStepIndex: 0,
    showWelcome: false,
    hasCompletedTour: readFlag(TOUR_COMPLETED_KEY),
  }));
  // Gives the memoized operations a way to the current step index and achievement function.
  // Captured directly, both would stay as they were when the operations were built.
  const latest = useLatest({ state, checkAndUnlockAchievements });

  // Depends on the ref object alone, so a step forward or back makes no new functions as long as
  // that object stays the same.
  const operations = useMemo(() => {
    // Merges into the state that React passes in rather than a captured one, so several patches in
    // one batch add up instead of overwriting each other.
    const change = (patch: Partial<TourState>) => setState((before) => ({ ...before, ...patch }));
    const endTour = () => {
      change({ isActive: false, currentStepIndex: 0, hasCompletedTour: true });
      rememberCompletion();
      // The tour has taken the focus along. Once the spotlight has given back what it held, the page begins anew.
      setTimeout(focusPage);
      // Runs after the flag has been noted, so the gate is already open when the rules are
      // checked. A rejected promise is only logged: the tour is over either way.
      latest.current
        .checkAndUnlockAchievements([], { tour_completed: true })
        .catch((error) => console.error("[Tour] The achievement rules failed:", error));
    };
    return {
      startTour: () => {
        // Phones have no tour: nothing changes and no event is sent.
        if (isPhone()) return;
        // Also takes the welcome card away, since that may be where the tour was started. Only the
        // state forgets an earlier completion; the stored flag stays, so repeating the tour
        // doesn't shut the achievement gate again.
        change({ isActive: true, currentStepIndex: 0, showWelcome: false, hasCompletedTour: false });
        sendWindowEvent("tour:started");
      },
      endTour,
      /** Closing the tour counts as having seen it. */
      skipTour: endTour,
      // Past the last step, the button ends the tour. With 14 steps, index 12 leads to 13, while
      // index 13 gives 14, which is not below 14, so endTour runs.
      nextStep: () => {
        const next = latest.current.state.currentStepIndex + 1;
        if (next < DEFAULT_TOUR_STEPS.length) change({ currentStepIndex: next });
        else endTour();
      },
      // Stops at the first step: from index 0, Math.max(0, -1) leaves it at 0.
      prevStep: () => change({ currentStepIndex: Math.max(0, latest.current.state.currentStepIndex - 1) }),
      // Declining counts as completion too, so the flag is stored and the event sent. Unlike
      // endTour, it doesn't report tour_completed to the achievement rules, and it moves the focus
      // right away because no spotlight has to give it back first.
      dismissWelcome: () => {
        change({ showWelcome: false, hasCompletedTour: true });
        rememberCompletion();
        focusPage();
      },
      // Only shows or hides the card. Hiding it this way stores nothing and doesn't count as
      // completion.
      setShowWelcome: (showWelcome: boolean) => change({ showWelcome }),
    };
  }, [latest]);

  // The current step is derived here rather than stored, so it can't disagree with the index. It
  // is undefined while no tour runs, and its texts are German because it comes from
  // DEFAULT_TOUR_STEPS.
  const value = useMemo<TourValue>(
    () => ({
      ...state,
      ...operations,
      currentStep: state.isActive ? DEFAULT_TOUR_STEPS[state.currentStepIndex] : undefined,
    }),
    [state, operations],
  );
  return <TourContext value={value}>{children}</TourContext>;
}
