import { messageOr } from "#/lib/errorMessage";
import { readStoredJson, writeStoredJson } from "#/lib/storage";
import {
  askToNotify,
  cancelNotices,
  type LocalNotice,
  mayNotify,
  scheduleNotices,
} from "#/platform/notifications";
import type { NotificationsBridge, NotificationSettings } from "./contract/services";
import { reminderTexts } from "./reminderTexts";

const SETTINGS_KEY = "qb_notification_settings";
const DAILY_ID = 1001;
const EVENING_ID = 1002;
/** Notices that are shown at once take one of the thousand numbers from here on. */
const FIRST_EVENT_ID = 2000;

const DEFAULTS: NotificationSettings = {
  enabled: false,
  dailyReminderEnabled: false,
  dailyReminderTime: "08:00",
  eventNotificationsEnabled: true,
  eveningReminderEnabled: false,
  mutedUntil: null,
};

const readSettings = (): NotificationSettings => ({
  ...DEFAULTS,
  ...readStoredJson<Partial<NotificationSettings> | null>(SETTINGS_KEY, null),
});

const isMuted = ({ mutedUntil }: NotificationSettings) => mutedUntil !== null && mutedUntil > Date.now();

function notificationAllowed(settings: NotificationSettings, type: string): boolean {
  if (!settings.enabled) return false;
  if (isMuted(settings) && type !== "update") return false;
  return settings.eventNotificationsEnabled || type === "daily_reminder";
}

function timeOf(text: string): { hour: number; minute: number } | undefined {
  const [, hour, minute] = /^(\d{1,2}):(\d{1,2})$/.exec(text) ?? [];
  const time = { hour: Number(hour), minute: Number(minute) };
  return time.hour < 24 && time.minute < 60 ? time : undefined;
}

function remindersOf(settings: NotificationSettings): LocalNotice[] {
  if (!settings.enabled || isMuted(settings)) return [];
  const texts = reminderTexts();
  const reminders: LocalNotice[] = [];
  const dailyTime = timeOf(settings.dailyReminderTime);
  if (settings.dailyReminderEnabled && dailyTime) {
    const { dailyReminderTitle: title, dailyReminderBody: body } = texts;
    reminders.push({ id: DAILY_ID, title, body, at: dailyTime });
  }
  if (settings.eveningReminderEnabled) {
    const { eveningReminderTitle: title, eveningReminderBody: body } = texts;
    reminders.push({ id: EVENING_ID, title, body, at: { hour: 17, minute: 0 } });
  }
  return reminders;
}

/** Takes back what the system holds; without any, or without a system that holds them, it does nothing. */
export const cancelReminders = (): Promise<void> =>
  cancelNotices([DAILY_ID, EVENING_ID]).catch(() => undefined);

/** Makes the reminders that the system holds those of the settings. Never asks for permission. */
async function rescheduleReminders(settings: NotificationSettings): Promise<void> {
  await cancelReminders();
  const reminders = remindersOf(settings);
  if (reminders.length === 0 || !(await mayNotify())) return;
  try {
    await scheduleNotices(reminders);
  } catch (error) {
    console.error("[notificationsMobile] schedule failed:", messageOr(error, "unknown"));
  }
}

async function postNotification(title: string, body: string): Promise<boolean> {
  const now = Date.now();
  try {
    await scheduleNotices([{ id: FIRST_EVENT_ID + (now % 1000), title, body, at: new Date(now + 250) }]);
    return true;
  } catch (error) {
    console.error("[notificationsMobile] show failed:", messageOr(error, "unknown"));
    return false;
  }
}

async function keepSettings(settings: NotificationSettings): Promise<void> {
  writeStoredJson(SETTINGS_KEY, settings);
  await rescheduleReminders(settings);
}

const SWITCHES = ["enabled", "dailyReminderEnabled", "eveningReminderEnabled"] as const;

export const desktopNotifications: NotificationsBridge = {
  getSettings: async () => readSettings(),

  updateSettings: async (patch) => {
    const before = readSettings();
    if (SWITCHES.some((name) => patch[name] && !before[name])) await askToNotify();
    // Read again: another switch may have been turned while the user was asked.
    const settings = { ...readSettings(), ...patch };
    await keepSettings(settings);
    return settings;
  },

  show: async ({ title, body, type = "info" }) =>
    notificationAllowed(readSettings(), type) && postNotification(title, body),

  showEvent: async (type, title, body = "") => {
    if (!notificationAllowed(readSettings(), type)) return false;
    if (title) return postNotification(title, body);
    if (type !== "evening_reminder") return postNotification("Quillaby", body);
    const { eveningReminderTitle, eveningReminderBody } = reminderTexts();
    return postNotification(eveningReminderTitle, body || eveningReminderBody);
  },

  muteUntil: async (time) => {
    await keepSettings({ ...readSettings(), mutedUntil: time });
    return true;
  },

  test: async () => {
    if (!(await askToNotify()) || isMuted(readSettings())) return false;
    const { dailyReminderTitle, dailyReminderBody } = reminderTexts();
    return postNotification(dailyReminderTitle, dailyReminderBody);
  },
};

/** Brings the reminders up to date: at the start, and when the app comes back after a mute has run out. */
export async function installMobileNotifications(): Promise<void> {
  document.addEventListener("visibilitychange", () => {
    const settings = readSettings();
    if (document.hidden || settings.mutedUntil === null || isMuted(settings)) return;
    keepSettings({ ...settings, mutedUntil: null }).catch((error: unknown) =>
      console.error("[notificationsMobile] schedule failed:", messageOr(error, "unknown")),
    );
  });
  // Each open tab of a browser reminds by itself.
  addEventListener("storage", ({ key }) => {
    if (key === SETTINGS_KEY || key === null) void rescheduleReminders(readSettings());
  });
  if (await mayNotify()) await rescheduleReminders(readSettings());
}
