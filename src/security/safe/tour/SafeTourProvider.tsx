import { type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { useWindowEvent } from "#/lib/events";
import { noteFlag, readFlag } from "#/lib/storage";
import { useLatest } from "#/lib/useLatest";
import { SafeTourContext, type SafeTourState, type SafeTourValue } from "./context";
import { SAFE_TOUR_STEPS } from "./steps";

const COMPLETED_KEY = "quillaby_safe_tour_completed";
const OFFER_DELAY_MS = 2000;

export function SafeTourProvider({ children }: { children: ReactNode }) {
  const [state, setState] = useState<SafeTourState>(() => ({
    isActive: false,
    currentStepIndex: 0,
    showWelcome: false,
    hasCompletedTour: readFlag(COMPLETED_KEY),
  }));
  const latest = useLatest(state);
  const mayStart = useRef(async () => true);
  const offer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const operations = useMemo(() => {
    const change = (patch: Partial<SafeTourState>) => setState((before) => ({ ...before, ...patch }));
    const endTour = () => {
      change({ isActive: false, currentStepIndex: 0, showWelcome: false, hasCompletedTour: true });
      noteFlag(COMPLETED_KEY);
    };
    const start = async () => {
      if (!(await mayStart.current())) return;
      change({ isActive: true, currentStepIndex: 0, showWelcome: false, hasCompletedTour: false });
    };
    return {
      startTour: () => void start(),
      endTour,
      skipTour: endTour,
      nextStep: () => {
        const next = latest.current.currentStepIndex + 1;
        if (next < SAFE_TOUR_STEPS.length) change({ currentStepIndex: next });
        else endTour();
      },
      prevStep: () => change({ currentStepIndex: Math.max(0, latest.current.currentStepIndex - 1) }),
      dismissWelcome: () => {
        change({ showWelcome: false });
        noteFlag(COMPLETED_KEY);
      },
      offerTour: () => {
        clearTimeout(offer.current);
        if (readFlag(COMPLETED_KEY) || latest.current.isActive) return;
        offer.current = setTimeout(() => change({ showWelcome: true }), OFFER_DELAY_MS);
      },
      putAwayTour: () => {
        clearTimeout(offer.current);
        change({ isActive: false, currentStepIndex: 0, showWelcome: false });
      },
      askBeforeStart: (ask: () => Promise<boolean>) => {
        mayStart.current = ask;
      },
    };
  }, [latest]);
  useWindowEvent("splash:completed", operations.offerTour);
  useEffect(() => () => clearTimeout(offer.current), []);

  const value = useMemo<SafeTourValue>(
    () => ({
      ...state,
      ...operations,
      currentStep: state.isActive ? SAFE_TOUR_STEPS[state.currentStepIndex] : undefined,
    }),
    [state, operations],
  );
  return <SafeTourContext value={value}>{children}</SafeTourContext>;
}
