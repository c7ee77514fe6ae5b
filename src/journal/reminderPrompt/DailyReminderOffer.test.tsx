import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import type { Bridge } from "#/bridge/contract";
import { showOnJournalPage } from "../../../tests/journalPage";
import { DailyReminderOffer } from "./DailyReminderOffer";

const button = (name: string) => page.getByRole("button", { name, exact: true });
const prompt = () => page.getByRole("dialog", { name: "Daily Reminder" });
const updateSettings = vi.fn();

beforeEach(() => {
  updateSettings.mockReset().mockResolvedValue({});
  window.api = { desktopNotifications: { updateSettings } } as unknown as Bridge;
});
afterEach(() => vi.useRealTimers());

/** What is pressed or typed, in this order, and what is stored then. */
test.each([
  [["Yes, remind me daily", "8:00 PM", "Save"], true, "20:00"],
  [["Yes, remind me daily", "06:45", "Save"], true, "06:45"],
  [["Yes, remind me daily", "06:45", "9:00 PM", "Save"], true, "21:00"],
  [["Yes, remind me daily", "06:45", "", "Save"], true, "08:00"],
  [["Yes, remind me daily", "8:00 PM", "No, thanks", "Save"], false, "20:00"],
  [["Yes, remind me daily", "9:00 PM", "Decide later"], false, "08:00"],
])("%j stores %s, %s", async (steps, enabled, dailyReminderTime) => {
  const shown = await showOnJournalPage(<DailyReminderOffer />, { dailyReminderPromptOpen: true });
  await expect.element(button("Save")).toBeDisabled();
  for (const step of steps) {
    if (/^(\d\d:\d\d)?$/.test(step)) await page.getByLabelText("Custom time:").fill(step);
    else await button(step).click();
  }
  expect(updateSettings).toHaveBeenCalledExactlyOnceWith({
    enabled,
    dailyReminderEnabled: enabled,
    dailyReminderTime,
    eventNotificationsEnabled: true,
  });
  expect(shown.page.dailyReminderPromptOpen).toBe(false);
  expect(localStorage.getItem("quillaby_daily_reminder_asked")).toBe("true");
});

test("it waits for other questions and for whoever writes already, and can be put away", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const shown = await showOnJournalPage(<DailyReminderOffer />, { firstReflectionPromptOpen: true });
  const hasUnsavedChanges = vi.mocked(shown.page.hasUnsavedChanges).mockReturnValue(true);
  /** Looks again and again, half a second later each time. */
  const later = <T,>(look: () => T) =>
    expect.poll(() => {
      vi.advanceTimersByTime(500);
      return look();
    });
  await later(() => shown.page.firstReflectionPromptOpen).toBe(true);
  expect(hasUnsavedChanges).not.toHaveBeenCalled();

  shown.page.show({ firstReflectionPromptOpen: false });
  await later(() => hasUnsavedChanges.mock.calls.length).toBe(1);
  expect(shown.page.dailyReminderPromptOpen).toBe(false);

  hasUnsavedChanges.mockReturnValue(false);
  shown.page.show({ autoTitleDialogOpen: true });
  await later(() => shown.page.autoTitleDialogOpen).toBe(true);
  shown.page.show({ autoTitleDialogOpen: false });
  await later(() => shown.page.dailyReminderPromptOpen).toBe(true);

  vi.useRealTimers();
  await button("Close").click();
  await expect.element(prompt()).not.toBeInTheDocument();
  expect(localStorage.getItem("quillaby_daily_reminder_asked")).toBe("true");
  expect(updateSettings).not.toHaveBeenCalled();
});

test("in German on the narrowest phone all of it can be seen", async () => {
  await page.viewport(320, 568);
  await showOnJournalPage(<DailyReminderOffer />, { dailyReminderPromptOpen: true }, { lang: "de" });
  await expect.element(button("Speichern")).toBeVisible();
  const { right } = button("Speichern").element().getBoundingClientRect();
  const dialog = page.getByRole("dialog").element().getBoundingClientRect();
  expect(right).toBeLessThan(dialog.right);
});
