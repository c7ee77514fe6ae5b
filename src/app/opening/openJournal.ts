import { api } from "#/bridge/api";
import type { PatternPoints } from "#/bridge/contract/lock";
import { dropOldFactors } from "#/bridge/lockCopy";
import { sendWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import type { LoginResult } from "#/security/lockScreen/login";
import { settingOf, soundSettings } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";
import { updateSettings } from "#/settings/updateSettings";
import { takeNewPassword } from "#/sync/takeNewPassword";
import { APP_VERSION } from "#/lib/version";
import { applyFontSize } from "../fontSize";
import type { JournalStore } from "../journalState";
import { confirmNoLock } from "./findLock";

const FIRST_RETRY_MS = 1000;
const LAST_RETRY_MS = 30_000;

async function readSettings(): Promise<SettingsRecord | undefined> {
  try {
    return soundSettings(await api().settings.get());
  } catch (error) {
    console.error("Failed to load settings:", error);
    return undefined;
  }
}

/** Without its settings an open journal would never close by itself, so they are read until they come. */
async function keepReadingSettings(journal: JournalStore): Promise<void> {
  const isMissing = () => journal.get().isAuthenticated && !journal.get().settings;
  for (let wait = FIRST_RETRY_MS; isMissing(); wait = Math.min(wait * 2, LAST_RETRY_MS)) {
    await new Promise((resolve) => setTimeout(resolve, wait));
    const settings = await readSettings();
    if (settings && isMissing()) journal.set({ settings, userName: settings.userName });
  }
}

/** After an update the desktop shows what is new. Either way the version counts as seen. */
async function greetNewVersion(journal: JournalStore, settings: SettingsRecord): Promise<void> {
  if (settings.lastSeenVersion === APP_VERSION) return;
  if (!isPhone()) journal.set({ showChangelog: true });
  try {
    await updateSettings({ lastSeenVersion: APP_VERSION });
  } catch (error) {
    console.error("Failed to store the seen version:", error);
  }
}

/** Opens the journal. Whoever gave the right answer gets in, whatever fails from here on. */
async function unlockSession(journal: JournalStore): Promise<SettingsRecord | undefined> {
  const settings = await readSettings();
  journal.set({
    isAuthenticated: true,
    hasPassword: true,
    lockToReplace: undefined,
    isSafeLocked: false,
    settings,
    userName: settings?.userName,
    showSplash: settingOf(settings, "splashScreenEnabled"),
  });
  sendWindowEvent("database-unlocked");
  if (!settings) void keepReadingSettings(journal);
  return settings;
}

/** The lock screen's ways in. */
export function createUnlocking(journal: JournalStore) {
  const open = async (): Promise<LoginResult> => {
    const settings = await unlockSession(journal);
    if (settings) {
      applyFontSize(settings);
      await greetNewVersion(journal, settings);
    }
    return { ok: true };
  };

  const openWithSecondFactor = async (code?: string): Promise<LoginResult> => {
    try {
      const { twofactor } = api();
      if ((await twofactor.status())?.enabled) {
        if (!code) return { ok: false, needs2FA: true };
        if (!(await twofactor.verify(code))?.ok) return { ok: false };
      }
    } catch (error) {
      console.error("2fa check failed", error);
      return { ok: false };
    }
    return open();
  };

  return {
    onLogin: async (password: string, code?: string): Promise<LoginResult> => {
      if (!(await api().security.verifyPassword(password))) return { ok: false };
      const answer = await openWithSecondFactor(code);
      // The page that changed it may have died before the sync had it.
      if (answer.ok) void takeNewPassword(password);
      return answer;
    },

    onPatternLogin: async (points: PatternPoints, code?: string): Promise<LoginResult> =>
      (await api().security.verifyPatternLock?.(points)) ? openWithSecondFactor(code) : { ok: false },

    /** Stores a first password; never where a lock exists after all. */
    onSetup: async (password: string): Promise<boolean> => {
      if (!(await confirmNoLock(journal))) return false;
      if (!(await api().security.setPassword(password))) return false;
      await dropOldFactors();
      await open();
      return true;
    },

    // The host has checked the passkey already.
    onPasskeyLogin: async (): Promise<LoginResult> => {
      await unlockSession(journal);
      return { ok: true };
    },

    /** To be asked before anything that would replace the journal, such as importing a backup. */
    confirmNoLock: () => confirmNoLock(journal),
  };
}
