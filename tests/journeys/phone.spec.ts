import { installPhoneShell } from "../fakes/phoneShell";
import { expect, openJournal, test } from "./journey";

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

test("no reminder wants to the minute what Android doesn't allow: it would open its settings", async ({
  page,
}) => {
  await page.addInitScript(installPhoneShell, "android");
  await openJournal(page, "/");
  const scheduled = await page.evaluate(async () => {
    await window.api.desktopNotifications.updateSettings({ enabled: true, eveningReminderEnabled: true });
    return window.phoneShell.calls.filter(([name]) => name === "LocalNotifications.schedule");
  });
  expect(scheduled).toMatchObject([[{}, { notifications: [{ id: 1002, isExactNotification: false }] }]]);
});
