import { StrictMode } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { AchievementContext, type AchievementsValue } from "#/achievements/store/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { LanguageContext } from "#/i18n/context";
import type { Translate } from "#/i18n/texts";
import { translate } from "#/i18n/translate";
import { onWindowEvent } from "#/lib/events";
import { SplashScreen } from "./SplashScreen";

const unlockAchievement = vi.fn();
const onComplete = vi.fn();
const t = ((key: never) => translate("de", key)) as Translate;

const greet = (person: { userName?: string; isFirstTime: boolean }) =>
  render(
    <StrictMode>
      <LanguageContext value={{ lang: "de", setLang: async () => undefined, t }}>
        <AchievementContext value={{ unlockAchievement } as unknown as AchievementsValue}>
          <SplashScreen {...person} onComplete={onComplete} />
        </AchievementContext>
      </LanguageContext>
    </StrictMode>,
  );
/** Lets time pass in steps, so that each phase is drawn and starts its own clock. */
async function pass(ms: number) {
  for (let left = ms; left > 0; left -= 500) {
    await vi.advanceTimersByTimeAsync(Math.min(500, left));
    await new Promise(requestAnimationFrame);
  }
}

const stopTime = () =>
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "Date"], now: new Date("2026-05-04T18:00") });

beforeEach(() => {
  window.api = createMobileApi();
  stopTime();
  onComplete.mockReset();
  unlockAchievement.mockReset();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("a known user is greeted for 4.5 seconds, and the end is told once", async () => {
  await greet({ userName: "Ada", isFirstTime: false });
  await expect.element(page.getByRole("heading", { name: "Guten Abend" })).toBeInTheDocument();
  await expect.element(page.getByText("Ada")).toBeInTheDocument();
  await pass(4499);
  expect(onComplete).not.toHaveBeenCalled();
  await pass(5000);
  expect(onComplete).toHaveBeenCalledTimes(1);
  expect(unlockAchievement).not.toHaveBeenCalled();
});

test("one greeting in a thousand is special, and unlocks its achievement after the end", async () => {
  vi.spyOn(Math, "random").mockReturnValue(0.0009);
  const { unmount } = await greet({ userName: "Ada", isFirstTime: false });
  await expect
    .element(page.getByRole("heading", { name: "Du bist was ganz besonderes" }))
    .toBeInTheDocument();
  await pass(4500);
  await unmount();
  expect(unlockAchievement).not.toHaveBeenCalled();
  await pass(500);
  expect(unlockAchievement.mock.calls).toEqual([["you_are_special"]]);
});

test("a device that takes no name keeps nobody out", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(window.api.settings, "set").mockRejectedValue(new Error("full"));
  await greet({ isFirstTime: true });
  await pass(2500);
  vi.useRealTimers();
  await userEvent.fill(page.getByLabelText("Wie darf ich dich nennen?"), "Ada");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Name konnte nicht gespeichert werden");
  stopTime();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("Ada")).toBeInTheDocument();
});

test("a new user is asked for a name until it is stored, then greeted by it", async () => {
  const complain = vi.spyOn(console, "error").mockReturnValue();
  const onNamed = vi.fn();
  const stopListening = onWindowEvent("avatar:updated", onNamed);
  await window.api.settings.set({ quillabyCount: 5 });
  await greet({ isFirstTime: true });
  await pass(2500);
  vi.useRealTimers();
  const field = page.getByLabelText("Wie darf ich dich nennen?");
  await expect.element(field).toHaveFocus();

  await userEvent.keyboard("  {Enter}");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Bitte gib deinen Namen ein");

  await userEvent.keyboard("Ada ");
  const refuse = vi.spyOn(window.api.settings, "set").mockRejectedValueOnce(new Error("full"));
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Name konnte nicht gespeichert werden");
  expect(complain).toHaveBeenCalledWith("Failed to save name:", expect.any(Error));
  expect(onNamed).not.toHaveBeenCalled();

  refuse.mockRestore();
  stopTime();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("heading")).toBeInTheDocument();
  await expect.element(page.getByText("Ada")).toBeInTheDocument();
  expect(await window.api.settings.get()).toMatchObject({ quillabyCount: 5, userName: "Ada" });
  expect(onNamed).toHaveBeenCalledTimes(1);
  stopListening();
});
