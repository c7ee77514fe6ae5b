import { localeOf } from "#/lib/text";
import { api } from "#/bridge/api";
import { AUTO_UPDATER, DEV_VERSION, FEATURES } from "#/lib/config";
import { addDays, calendarDaysBetween, dayFromKey } from "#/lib/dates";
import { readStoredJson, writeStoredJson } from "#/lib/storage";

/** What the desktop host's version service says about the end of this development build. */
interface DevVersionServerConfig {
  /** YYYY-MM-DD */
  devBuildDeadline: string | null;
  devBuildDeadlineEnabled: boolean;
  devBuildExpiryDays: number;
  fetchedAt: number;
  isLoaded: boolean;
}

const CACHE_KEY = "quillaby_dev_version_server_config";
export const DEV_VERSION_CONFIG_TTL_MS = 300_000;

let serverConfig: DevVersionServerConfig = {
  devBuildDeadline: null,
  devBuildDeadlineEnabled: false,
  devBuildExpiryDays: 0,
  fetchedAt: 0,
  isLoaded: false,
};

/** The day, if it is one: the lock screen waits for it. */
const deadlineOf = (day: unknown): string | null =>
  typeof day === "string" && !Number.isNaN(dayFromKey(day).getTime()) ? day : null;

export function loadDevVersionConfigCache(): void {
  const cached = readStoredJson<Partial<DevVersionServerConfig> | null>(CACHE_KEY, null);
  const age = Date.now() - Number(cached?.fetchedAt);
  // An answer from the future would count for ever.
  if (!cached || !(age >= 0 && age < DEV_VERSION_CONFIG_TTL_MS)) return;
  serverConfig = {
    ...serverConfig,
    ...cached,
    devBuildDeadline: deadlineOf(cached.devBuildDeadline),
    isLoaded: true,
  };
}

// The first render already asks whether the build has expired.
loadDevVersionConfigCache();

/** Asks the host for the deadline. Never fails: without an answer the last one or the build's own rule holds. */
export async function fetchDevVersionConfig(): Promise<void> {
  if (!FEATURES.DEV_VERSION_ENABLED) return;
  try {
    const answer = await api().version.getDevVersionConfig();
    if (!answer?.ok) return;
    serverConfig = {
      devBuildDeadline: deadlineOf(answer.devBuildDeadline),
      devBuildDeadlineEnabled: answer.devBuildDeadlineEnabled ?? false,
      devBuildExpiryDays: answer.devBuildExpiryDays ?? 0,
      fetchedAt: Date.now(),
      isLoaded: true,
    };
    writeStoredJson(CACHE_KEY, serverConfig);
  } catch (error) {
    console.warn("[DevVersion] Server config error, using what is known:", error);
  }
}

export function getDevBuildDeadline(): Date {
  const { isLoaded, devBuildDeadlineEnabled, devBuildDeadline } = serverConfig;
  if (isLoaded && devBuildDeadlineEnabled && devBuildDeadline) {
    const deadline = dayFromKey(devBuildDeadline);
    deadline.setHours(23, 59, 59);
    return deadline;
  }
  if (DEV_VERSION.DAYS_LIMIT > 0) return addDays(new Date(DEV_VERSION.BUILD_DATE), DEV_VERSION.DAYS_LIMIT);
  return new Date(DEV_VERSION.EXPIRY_DATE);
}

export const isDevBuildExpired = (): boolean =>
  FEATURES.DEV_VERSION_ENABLED && Date.now() > getDevBuildDeadline().getTime();

/** Calendar days; 0 on the last one and later, -1 when this is no development build. */
export const getDevBuildDaysRemaining = (): number =>
  FEATURES.DEV_VERSION_ENABLED ? Math.max(0, calendarDaysBetween(new Date(), getDevBuildDeadline())) : -1;

export const formatDevBuildDeadline = (lang: string): string =>
  getDevBuildDeadline().toLocaleDateString(localeOf(lang), {
    day: "numeric",
    month: "long",
    year: "numeric",
  });

/** Whether this build offers to look for updates at all. */
export function isUpdateCheckAllowed(): boolean {
  switch (AUTO_UPDATER.MODE) {
    case "always":
      return true;
    case "release":
      return !FEATURES.DEV_VERSION_ENABLED;
    case "dev":
      return FEATURES.DEV_VERSION_ENABLED;
    default:
      return false;
  }
}
