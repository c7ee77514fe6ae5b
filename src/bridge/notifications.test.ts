import { afterEach, beforeEach, expect, test, vi } from "vitest";

interface Pending {
  id: number;
  title: string;
  body: string;
  schedule: { at: Date };
}

/** The plugin as it is in a browser: a notice is pending until its moment, then shown. */
const plugin = vi.hoisted(() => ({
  permission: "granted",
  asked: 0,
  pending: [] as Pending[],
  checkPermissions: async () => ({ display: plugin.permission }),
  requestPermissions: async () => {
    plugin.asked += 1;
    return { display: plugin.permission };
  },
  cancel: async ({ notifications }: { notifications: { id: number }[] }) => {
    plugin.pending = plugin.pending.filter(({ id }) => !notifications.some((notice) => notice.id === id));
  },
  schedule: async ({ notifications }: { notifications: Pending[] }) => {
    plugin.pending = plugin.pending.filter(({ schedule }) => schedule.at.getTime() > Date.now());
    plugin.pending.push(...notifications);
  },
}));
vi.mock("@capacitor/local-notifications", () => ({ LocalNotifications: plugin }));

const page = Object.assign(new EventTarget(), { hidden: false });
vi.stubGlobal("document", page);
const { desktopNotifications, installMobileNotifications } = await import("./notifications");

const START = new Date(2026, 11, 23, 12, 0);
const planned = () =>
  plugin.pending.map(({ id, schedule }) => [
    id,
    schedule.at.getDate(),
    schedule.at.getHours(),
    schedule.at.getMinutes(),
  ]);

beforeEach(() => {
  vi.useFakeTimers({ now: START });
  localStorage.clear();
  Object.assign(plugin, { permission: "granted", asked: 0, pending: [] });
});
afterEach(async () => {
  await desktopNotifications.updateSettings({ enabled: false });
  vi.useRealTimers();
});

const ALL_ON = {
  enabled: true,
  dailyReminderEnabled: true,
  dailyReminderTime: "08:30",
  eveningReminderEnabled: true,
};

test("reminders come every day at their time", async () => {
  await desktopNotifications.updateSettings(ALL_ON);
  expect(planned()).toEqual([
    [1001, 24, 8, 30],
    [1002, 23, 17, 0],
  ]);
  await vi.advanceTimersByTimeAsync(24 * 3600_000);
  expect(planned()).toEqual([
    [1002, 24, 17, 0],
    [1001, 25, 8, 30],
  ]);
  await desktopNotifications.updateSettings({ eveningReminderEnabled: false });
  await vi.advanceTimersByTimeAsync(48 * 3600_000);
  expect(planned()).toEqual([[1001, 27, 8, 30]]);
});

test.each(["", ":", "8", "24:00", "12:60", "a:b"])("the time %j is none", async (dailyReminderTime) => {
  await desktopNotifications.updateSettings({ ...ALL_ON, dailyReminderTime });
  expect(planned()).toEqual([[1002, 23, 17, 0]]);
});

test("a mute takes the reminders away, and the return after it brings them back", async () => {
  await installMobileNotifications();
  await desktopNotifications.updateSettings(ALL_ON);
  await desktopNotifications.muteUntil(START.getTime() + 3600_000);
  expect(planned()).toEqual([]);
  page.dispatchEvent(new Event("visibilitychange"));
  await vi.advanceTimersByTimeAsync(3600_001);
  expect(planned()).toEqual([]);
  page.dispatchEvent(new Event("visibilitychange"));
  await vi.advanceTimersByTimeAsync(0);
  expect(planned()).toHaveLength(2);
});

test("permission is asked for when a reminder is switched on, never at the start", async () => {
  plugin.permission = "prompt";
  await installMobileNotifications();
  expect(plugin.asked).toBe(0);
  expect(await desktopNotifications.updateSettings(ALL_ON)).toMatchObject(ALL_ON);
  expect(plugin.asked).toBe(1);
  expect(planned()).toEqual([]);
  expect(await desktopNotifications.test()).toBe(false);
  await desktopNotifications.updateSettings({ dailyReminderTime: "09:00" });
  expect(plugin.asked).toBe(2);
});

test.each([
  ["off", { enabled: false }, { update: false, daily_reminder: false, info: false }],
  ["on", {}, { update: true, daily_reminder: true, info: true }],
  ["muted", { mutedUntil: START.getTime() + 1 }, { update: true, daily_reminder: false, info: false }],
  [
    "without events",
    { eventNotificationsEnabled: false },
    { update: false, daily_reminder: true, info: false },
  ],
])("%s: what is shown", async (_, settings, shown) => {
  localStorage.setItem("qb_notification_settings", JSON.stringify({ enabled: true, ...settings }));
  for (const [type, isShown] of Object.entries(shown)) {
    expect(await desktopNotifications.showEvent(type, "Title"), type).toBe(isShown);
    expect(await desktopNotifications.show({ title: "Title", body: "", type }), type).toBe(isShown);
  }
});

test.each([
  ["it", "Riflessione della sera ✨"],
  ["pt", "Abend-Reflexion ✨"],
  [undefined, "Abend-Reflexion ✨"],
])("the evening notice in %s", async (language, title) => {
  localStorage.setItem("qb_settings", JSON.stringify({ language }));
  await desktopNotifications.updateSettings({ enabled: true });
  await desktopNotifications.showEvent("evening_reminder");
  await desktopNotifications.showEvent("other");
  expect(plugin.pending.map((notice) => notice.title)).toEqual([title, "Quillaby"]);
});
