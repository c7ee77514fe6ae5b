import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { createMobileApi } from "#/bridge/mobileApi";
import type { LanguageCode } from "#/lib/text";
import { renderIn } from "../../../tests/inLanguage";
import { desktopPlatform } from "./desktopPlatform";
import { NotificationSettingsPanel } from "./NotificationSettingsPanel";
import { enableNotificationsName, NOTIFICATION_SETTINGS_TEXTS } from "./notificationTexts";

const switchOf = (name: string) => page.getByRole("switch", { name });
const stored = () => window.api.desktopNotifications.getSettings();

beforeEach(() => {
  window.api = createMobileApi();
  document.body.classList.add("mobile-web");
});
afterEach(() => {
  document.body.classList.remove("mobile-web");
  vi.restoreAllMocks();
});

test.each<[LanguageCode, string]>([
  ["de", "Benachrichtigungen aktivieren"],
  ["en", "Enable Notifications"],
  ["es", "Activar Notificaciones"],
  ["fr", "Activer les Notifications"],
  ["it", "Attiva Notifiche"],
])("a phone in %s speaks of no desktop", (lang, name) => {
  expect(enableNotificationsName(NOTIFICATION_SETTINGS_TEXTS[lang], true)).toBe(name);
});

test.each([
  ["Win32", "Mozilla/5.0 (Windows NT 10.0)", "win"],
  ["MacIntel", "Mozilla/5.0 (Macintosh)", "mac"],
  ["Linux x86_64", "Mozilla/5.0 (X11; Linux x86_64)", "other"],
])("a desktop on %s", (platform, userAgent, expected) => {
  document.body.classList.remove("mobile-web");
  expect(desktopPlatform({ platform, userAgent } as Navigator)).toBe(expected);
});

test("each switch is stored, and an emptied time isn't", async () => {
  await renderIn("en", <NotificationSettingsPanel />);
  await expect.element(switchOf("Enable Notifications")).not.toBeChecked();
  expect(page.getByRole("switch").elements()).toHaveLength(1);
  await switchOf("Enable Notifications").click();
  await switchOf("Daily Reminder").click();
  await switchOf("Event Notifications").click();
  const time = page.getByLabelText("Reminder Time:");
  await time.fill("21:30");
  await vi.waitFor(async () =>
    expect(await stored()).toMatchObject({
      enabled: true,
      dailyReminderEnabled: true,
      eventNotificationsEnabled: false,
      dailyReminderTime: "21:30",
    }),
  );
  await time.fill("");
  await expect.element(time).toHaveValue("");
  (time.element() as HTMLElement).blur();
  await expect.element(time).toHaveValue("21:30");
  expect((await stored()).dailyReminderTime).toBe("21:30");
});

test("a switch that couldn't be stored goes back and says so, unless it was turned again", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const refusals: (() => void)[] = [];
  window.api.desktopNotifications.updateSettings = () =>
    new Promise((_, reject) => refusals.push(() => reject(new Error("full"))));
  await renderIn("en", <NotificationSettingsPanel />);
  const master = switchOf("Enable Notifications");
  await master.click();
  await master.click();
  await master.click();
  await expect.element(master).toBeChecked();
  await vi.waitFor(() => expect(refusals).toHaveLength(1));
  refusals[0]?.();
  await expect.element(page.getByRole("alert")).toHaveTextContent("This wasn't saved");
  await expect.element(master).toBeChecked();
  for (const turn of [1, 2]) {
    await vi.waitFor(() => expect(refusals).toHaveLength(turn + 1));
    refusals[turn]?.();
  }
  await expect.element(master).not.toBeChecked();
});
