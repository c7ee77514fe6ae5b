import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { NotificationContext, type NotificationsValue } from "#/account/notifications/context";
import { AchievementContext, type AchievementsValue } from "#/achievements/store/context";
import { renderIn } from "../../../tests/inLanguage";
import { AntWarGame } from "./AntWarGame";

const KEY = "vivera2_save";
const close = vi.fn();
const addNotification = vi.fn();
/**
 * Title of the latest notification, or undefined if none was sent since beforeEach cleared the
 * mock.
 */
const told = () => addNotification.mock.lastCall?.[0].title;

async function open(): Promise<void> {
  await page.viewport(1200, 800);
  await renderIn(
    "de",
    <AchievementContext value={{ unlockAchievement: vi.fn() } as unknown as AchievementsValue}>
      <NotificationContext value={{ addNotification } as unknown as NotificationsValue}>
        <AntWarGame onClose={close} />
      </NotificationContext>
    </AchievementContext>,
  );
}
beforeEach(() => {
  localStorage.clear();
  close.mockClear();
  addNotification.mockClear();
});

test("a war is saved and loaded by its keys, and a damaged save says so", async () => {
  // Keeps errors that are logged on purpose out of the test output.
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  await open();
  await userEvent.keyboard("{F9}");
  expect(told()).toBe("⚠️ Kein Spielstand");
  await userEvent.keyboard("{F5}");
  expect(told()).toBe("💾 Spiel gespeichert");
  const save = JSON.parse(localStorage.getItem(KEY)!);
  localStorage.setItem(KEY, JSON.stringify({ ...save, dayCount: 12, season: "winter" }));
  // Pausing first gives the load something to undo: the Pause button below shows that the war runs
  // again, as it did when saved.
  await userEvent.keyboard("p{F9}");
  expect(told()).toBe("📂 Spiel geladen");
  await expect.element(page.getByText("❄️ Winter | Tag 12")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "⏸ Pause" })).toBeVisible();

  // A red ant without any fields makes the save unusable. Day 12 must stay on show, not day 3, so
  // a failed load leaves the running war alone.
  localStorage.setItem(KEY, JSON.stringify({ ...save, dayCount: 3, redAnts: [{}] }));
  await userEvent.keyboard("{F9}");
  expect(told()).toBe("❌ Ladefehler");
  await expect.element(page.getByText("❄️ Winter | Tag 12")).toBeVisible();
});

test("a full device is told, and neither stops the war nor keeps it open", async () => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  await open();
  // The spy sits on the prototype, where localStorage finds its setItem.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await userEvent.keyboard("{F5}");
  expect(told()).toBe("❌ Speicherfehler");
  await userEvent.keyboard("p");
  await expect.element(page.getByRole("button", { name: "▶ Play" })).toBeVisible();
  await userEvent.keyboard("{Escape}");
  expect(close).toHaveBeenCalledOnce();
  full.mockRestore();
});
