import { applyProfile, readLocalProfile } from "#/account/profileSync";
import { raiseTotalXP } from "#/achievements/level/raiseTotalXP";
import { api } from "#/bridge/api";
import { isHeard, sendWindowEvent } from "#/lib/events";
import { readStoredText, removeStored, writeStoredText } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";
import { credentials } from "#/platform/credentials";
import { runAlone } from "#/platform/windowLocks";
import { getSeasonIdentity } from "#/seasons/seasonIdentity";
import { createSyncEngine } from "./engine";
import { createTriggers } from "./triggers";

/**
 * The journal on several devices, through the app's own iCloud folder. This is the door to it: panels, pages
 * and the start-up call these functions. `engine.ts` is what runs behind them.
 */

interface SeasonProgress {
  success?: boolean;
  participation?: { current_tier?: number; current_xp?: number } | null;
}

/** How far an identity has come in the season; without an answer it is neither more nor less than another. */
async function seasonScore(identity: string): Promise<number> {
  try {
    const path = `/seasons/progress/${encodeURIComponent(identity)}`;
    const { body } = await requestBackend<SeasonProgress>("GET", path);
    if (!body?.success || !body.participation) return 0;
    const { current_tier = 0, current_xp = 0 } = body.participation;
    return current_tier * 1_000_000 + current_xp;
  } catch {
    return NaN;
  }
}

const engine = createSyncEngine({
  bridge: () => api() ?? {},
  records: { read: readStoredText, write: writeStoredText, remove: removeStored },
  credentials,
  now: Date.now,
  runAlone: (task, takesOver) => runAlone("icloud-sync", task, takesOver),
  tell: (name, detail) => sendWindowEvent(name, detail as never),
  progress: {
    isHeard: () => isHeard("quillaby:achievements-pull"),
    totalXP: async () => (await api().level.getUserLevel()).totalXP ?? 0,
    raiseTotalXP,
  },
  profile: { read: readLocalProfile, apply: applyProfile },
  season: { identity: getSeasonIdentity, score: seasonScore },
});

export const {
  /**
   * Takes the journal's password, already checked. Errors: "iCloud API not available", "ICLOUD_NOT_READY",
   * "PASSWORD_MISMATCH", "Failed to write sync metadata", "Failed to enable sync" or a message.
   */
  enableICloudSync,
  /** Call it by `sync/takeNewPassword.ts`. */
  takeNewPassword,
  /** The container stays as it is. */
  disableICloudSync,
  isICloudSyncEnabled,
  /**
   * Its `error` can be one of the codes above ("PASSWORD_MISMATCH" when this device's key no longer fits), or
   * "JOURNAL_NOT_STORED" on a full device, or "SYNC_KEY_MISSING" until the journal's password brings the key back.
   */
  getICloudSyncStatus,
  /** Answers when the cycle has ended; it never fails. The reason is for the log: "manual" for a button. */
  runICloudSync,
  /** Empties the container and the journal here; every other device follows at its next cycle. */
  resetICloudSyncData,
  /** Fetches one photo or recording by its file name. */
  fetchRemoteMedia,
  /** Fetches a file that is missing on this device, as base64; null when it can't be had. */
  recoverMissingMedia,
} = engine;

export const {
  /** Keeps the journal the same on several devices, once that is switched on. */
  installICloudSync,
  /** Asks for a cycle soon. A newer request takes the place of a waiting one. */
  requestICloudSync,
} = createTriggers(engine);
