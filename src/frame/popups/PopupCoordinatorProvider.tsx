import { type ReactNode, useCallback, useContext, useEffect, useMemo, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { useWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { settingOf } from "#/settings/defaults";
import { useOptionalTour } from "../tour/context";
import { useCornerTurn, useHeldTurns } from "../turns/useTurn";
import { GreetingOverContext, PopupCoordinatorContext, usePopupSchedule } from "./context";

/** True once the greeting is over, or at once for people who have switched it off. */
function useGreetingOver(): boolean {
  const [isOver, setIsOver] = useState(useContext(GreetingOverContext));
  useWindowEvent("splash:completed", () => setIsOver(true));
  useEffect(() => {
    const read = async () => {
      const settings = await api().settings.get();
      if (!settingOf(settings, "splashScreenEnabled")) setIsOver(true);
    };
    // Without settings the greeting shows, and its end opens the gate.
    read().catch(() => undefined);
  }, []);
  return isOver;
}

const showNothing = () => undefined;

/** Keeps every start-up prompt back until the greeting is over, and hands the tour its turn. */
export function PopupCoordinatorProvider({ children }: { children: ReactNode }) {
  const schedule = usePopupSchedule();
  const tour = useOptionalTour();
  const isGreetingOver = useGreetingOver();
  const [isDismissed, setIsDismissed] = useState(false);
  useWindowEvent("tour:started", () => setIsDismissed(true));

  const hasTour = tour !== null;
  useEffect(() => {
    if (!hasTour) console.warn("[PopupCoordinator] TourProvider not ready, using fallback values");
  }, [hasTour]);
  const hasCompletedTour = tour?.hasCompletedTour ?? true;
  const setShowWelcome = tour?.setShowWelcome ?? showNothing;

  const shouldShowTourWelcome = useCornerTurn(
    "tour",
    !isPhone() && isGreetingOver && schedule.showTourWelcome && !hasCompletedTour && !isDismissed,
  );
  useHeldTurns("tour", tour?.isActive === true);

  // Only changes are handed on: the tour hides its welcome by itself as well.
  const handedOn = useRef(false);
  useEffect(() => {
    if (shouldShowTourWelcome === handedOn.current) return;
    handedOn.current = shouldShowTourWelcome;
    setShowWelcome(shouldShowTourWelcome);
  }, [shouldShowTourWelcome, setShowWelcome]);

  const dismissTourWelcome = useCallback(() => {
    setIsDismissed(true);
    setShowWelcome(false);
  }, [setShowWelcome]);

  const canShowWeeklyReflection = isGreetingOver && schedule.canShowWeeklyReflection;
  const canShowMonthlyReflection = isGreetingOver && schedule.canShowMonthlyReflection;
  const value = useMemo(
    () => ({ shouldShowTourWelcome, canShowWeeklyReflection, canShowMonthlyReflection, dismissTourWelcome }),
    [shouldShowTourWelcome, canShowWeeklyReflection, canShowMonthlyReflection, dismissTourWelcome],
  );
  return <PopupCoordinatorContext value={value}>{children}</PopupCoordinatorContext>;
}
