/*
 * Runs the real provider and spotlight in a browser, against a page that holds all targets at
 * once, and checks them from the outside: the route, the focus, the position of the hole and the
 * stored completion. Only the achievements are replaced by a mock. Timeouts are faked and driven
 * by a real interval, so the tour's waits pass quickly while the browser works as usual. A table
 * of cases checks separately where the card is placed.
 */
import { HashRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { AchievementContext, type AchievementsValue } from "#/achievements/store/context";
import { onWindowEvent } from "#/lib/events";
import { type TourValue, useTour } from "./context";
import { isAchievementGateOpen } from "./gate";
import { TOUR_STEPS } from "./steps";
import { TourProvider } from "./TourProvider";
import { TourSpotlight } from "./TourSpotlight";
import { cardTop } from "./useTargetBox";

/**
 * Has to return a promise, because endTour calls catch on the result. The mockClear before each
 * test forgets the calls but keeps this behaviour.
 */
const checkAndUnlockAchievements = vi.fn().mockResolvedValue(undefined);
const onFinished = vi.fn();
let stopListening: () => void;
let clock: ReturnType<typeof setInterval>;
/**
 * Watch puts the latest context value here on each of its renders, so the tests can call the
 * operations and read the state from outside React.
 */
let tour: TourValue;
function Watch() {
  tour = useTour();
  return null;
}

/** Every page at once, with the elements that the tour points at. */
function Targets() {
  // Cuts the name back out of the selector: [data-tour=" is 12 characters long and "] is 2, so
  // [data-tour="entry-card"] gives entry-card. The Set drops repeated names, as duplicates would
  // collide as React keys; 14 steps leave 12 elements.
  const names = [...new Set(TOUR_STEPS.map(({ target }) => target.slice(12, -2)))];
  return names.map((name) => (
    <div key={name} data-tour={name} style={{ width: 100, height: 40, marginBottom: 10 }}>
      {name}
    </div>
  ));
}

/**
 * With the HashRouter, the tests can read and change the route through location.hash. The cast
 * admits a context value with just the one function that the provider uses.
 */
const show = () =>
  render(
    <HashRouter>
      <AchievementContext value={{ checkAndUnlockAchievements } as unknown as AchievementsValue}>
        <TourProvider>
          <Watch />
          <Targets />
          <TourSpotlight />
        </TourProvider>
      </AchievementContext>
    </HashRouter>,
  );
const dialog = page.getByRole("dialog");
/**
 * Undefined while there is no overlay, which lets the tests wait for the spotlight to appear.
 */
const hole = () => document.querySelector("[data-tour-overlay] > div")?.getBoundingClientRect();

beforeEach(async () => {
  await page.viewport(1200, 900);
  // The tour begins on the home page, so each test starts there, whatever route came before.
  location.hash = "#/";
  checkAndUnlockAchievements.mockClear();
  onFinished.mockClear();
  stopListening = onWindowEvent("tour:finished", onFinished);
  // The tour leaves each page time to settle: here it passes ten times as fast.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // setInterval isn't among the faked functions, so this one ticks in real time: every 20 ms it
  // moves the faked timeouts on by 200 ms. The half second before tour:finished thus takes about
  // 50 ms.
  clock = setInterval(() => vi.advanceTimersByTime(200), 20);
});
afterEach(() => {
  // Stopped before the real timers return, so that no tick tries to advance fake timers that are
  // gone.
  clearInterval(clock);
  vi.useRealTimers();
  stopListening();
  location.hash = "";
});

test("fourteen steps lead over five pages, each at its element, and finishing opens the achievements", async () => {
  await show();
  tour.startTour();
  await vi.waitFor(() => expect(hole()).toBeDefined());
  await expect.element(page.getByRole("button", { name: "Zurück" })).toBeDisabled();
  const next = page.getByRole("button", { name: "Weiter" });
  // The loop below only presses Enter, so the focus has to be on this button first.
  await vi.waitFor(() => expect(document.activeElement).toBe(next.element()));

  for (const [index, { title, target, page: stepPage }] of TOUR_STEPS.entries()) {
    await expect.element(dialog).toHaveAccessibleName(title.de);
    await expect.element(dialog).toHaveTextContent(`Schritt ${index + 1} / 14`);
    // Navigation, measuring and movement take time, so route and position are checked again and
    // again until they agree.
    await vi.waitFor(() => {
      expect(location.hash).toBe(stepPage === "home" ? "#/" : `#/${stepPage}`);
      const element = document.querySelector(target)?.getBoundingClientRect();
      // The hole begins 8 px above its element. A missing element gives NaN, which is close to no
      // number, so the check fails instead of passing by chance.
      expect(hole()?.top).toBeCloseTo((element?.top ?? NaN) - 8);
    });
    // Still shut on the last step too: only the Enter that follows it stores the completion.
    expect(isAchievementGateOpen()).toBe(false);
    await userEvent.keyboard("{Enter}");
  }

  await expect.element(dialog).not.toBeInTheDocument();
  expect(isAchievementGateOpen()).toBe(true);
  // Compares the whole list of calls, so a second report to the achievement rules would fail here
  // as well.
  expect(checkAndUnlockAchievements.mock.calls).toEqual([[[], { tour_completed: true }]]);
  await vi.waitFor(() => expect(onFinished).toHaveBeenCalledTimes(1));
  // Nothing pulls back any more.
  location.hash = "#/feed";
  // Gives a leftover redirect a full second of faked time to show itself before the route is
  // checked.
  await vi.advanceTimersByTimeAsync(1000);
  expect(location.hash).toBe("#/feed");
});

// The card is 200 high with its left edge at 600, in a height of 800. A box that ends at 500
// leaves it centred: (800 - 200) / 2 = 300. A box reaching to 1000 pushes it below, 350 + 100 + 16
// = 466, or, where 650 + 16 + 200 = 866 would not fit, above: 450 - 200 - 16 = 234. With room on
// neither side, it is centred again.
test.each([
  ["beside it", { top: 350, left: 100, width: 400, height: 100 }, 300],
  ["over it: below", { top: 350, left: 100, width: 900, height: 100 }, 466],
  ["over it, no room below: above", { top: 450, left: 100, width: 900, height: 200 }, 234],
  ["over it, no room at all", { top: 20, left: 100, width: 900, height: 760 }, 300],
])("the card would stand %s", (_, box, top) => {
  expect(cardTop(box, { left: 600, height: 200 }, 800)).toBe(top);
});

test("whoever strays is led back; the hole follows the page; closing counts as finishing", async () => {
  const { container } = await show();
  tour.startTour();
  await vi.waitFor(() => expect(hole()).toBeDefined());
  // Strays from a home step on purpose; the changed path alone has to lead back, as the step stays
  // the same.
  location.hash = "#/feed";
  await vi.waitFor(() => expect(location.hash).toBe("#/"));

  const before = hole()?.top ?? NaN;
  const banner = document.createElement("div");
  banner.style.height = "50px";
  container.prepend(banner);
  // The banner pushes the target down by 50 px without any scrolling, resizing or change of step,
  // and the hole has to follow all the same.
  await vi.waitFor(() => expect(hole()?.top).toBeCloseTo(before + 50));

  await page.getByRole("button", { name: "Tour schließen" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  // Read from the variable that Watch refreshes, so this is the state after closing, not the one
  // from the start.
  expect(tour.hasCompletedTour).toBe(true);
  // Checks the stored key and value literally: both outlive the page, and renaming the key would
  // make users count as new to the tour.
  expect(localStorage.getItem("quillaby_tour_completed")).toBe("true");
});
