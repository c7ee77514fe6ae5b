import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { AchievementContext, type AchievementsValue } from "#/achievements/store/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { onWindowEvent, sendWindowEvent, type WindowEvents } from "#/lib/events";
import { type TourValue, useTour } from "../tour/context";
import { TourProvider } from "../tour/TourProvider";
import { turns, wishTurn } from "../turns/turns";
import { type PopupCoordinatorValue, usePopupCoordinator } from "./context";
import { PopupCoordinatorProvider } from "./PopupCoordinatorProvider";
import { PopupSchedulerProvider } from "./PopupSchedulerProvider";

let popups: PopupCoordinatorValue;
let tour: TourValue;
function Watch() {
  popups = usePopupCoordinator();
  tour = useTour();
  return null;
}
const unlock = () =>
  render(
    <AchievementContext value={{} as AchievementsValue}>
      <TourProvider>
        <PopupSchedulerProvider>
          <PopupCoordinatorProvider>
            <Watch />
          </PopupCoordinatorProvider>
        </PopupSchedulerProvider>
      </TourProvider>
    </AchievementContext>,
  );
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const START = new Date("2026-05-04T18:00").getTime();

beforeEach(() => {
  window.api = createMobileApi();
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "Date"], now: START });
});
afterEach(() => {
  vi.useRealTimers();
  document.body.classList.remove("mobile-web");
});

test("nothing shows before the greeting is over; then each prompt at its time", async () => {
  const announced: WindowEvents["popupScheduler:timers"][] = [];
  const stopListening = onWindowEvent("popupScheduler:timers", (timers) => announced.push(timers));
  await unlock();
  expect(announced).toEqual([
    {
      tourWelcome: START + 1000,
      reflectionPrompt: START + 120_000,
      weeklyReflection: START + 300_000,
      monthlyReflection: START + 420_000,
    },
  ]);
  stopListening();

  await pass(299_000);
  expect(tour.showWelcome).toBe(false);
  sendWindowEvent("splash:completed");
  await vi.waitFor(() => expect(tour.showWelcome).toBe(true));
  expect(popups.canShowWeeklyReflection).toBe(false);
  await pass(1000);
  await vi.waitFor(() => expect(popups.canShowWeeklyReflection).toBe(true));
  expect(popups.canShowMonthlyReflection).toBe(false);
  await pass(120_000);
  await vi.waitFor(() => expect(popups.canShowMonthlyReflection).toBe(true));

  popups.dismissTourWelcome();
  await vi.waitFor(() => expect(tour.showWelcome).toBe(false));
  expect(tour.hasCompletedTour).toBe(false);
});

test("people without a greeting get their prompts as well", async () => {
  await window.api.settings.set({ splashScreenEnabled: false });
  await unlock();
  await pass(1000);
  await vi.waitFor(() => expect(tour.showWelcome).toBe(true));
});

test("the tour's question, left unanswered, keeps back only what needs its corner", async () => {
  await window.api.settings.set({ splashScreenEnabled: false });
  await unlock();
  await pass(1000);
  await vi.waitFor(() => expect(tour.showWelcome).toBe(true));
  const ends = [wishTurn("teaser"), wishTurn("levelUp")];
  await vi.waitFor(() => expect(turns.get().current).toBe("levelUp"));
  expect(tour.showWelcome).toBe(true);
  ends[1]?.();
  await vi.waitFor(() => expect(turns.get().current).toBe(undefined));
  tour.dismissWelcome();
  await vi.waitFor(() => expect(turns.get().current).toBe("teaser"));
  ends[0]?.();
});

test("a phone is never offered the tour", async () => {
  document.body.classList.add("mobile-web");
  await unlock();
  sendWindowEvent("splash:completed");
  await pass(300_000);
  await vi.waitFor(() => expect(popups.canShowWeeklyReflection).toBe(true));
  expect(tour.showWelcome).toBe(false);
  tour.startTour();
  await pass(10);
  expect(tour.isActive).toBe(false);
});
