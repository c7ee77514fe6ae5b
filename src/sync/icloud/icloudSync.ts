import type { SuccessResult } from "#/bridge/contract/results";
import type { WindowEvents } from "#/lib/events";
import { readStoredJson } from "#/lib/storage";

/**
 * The journal on several devices, through the app's own iCloud folder. This is the door to it: panels, pages
 * and the start-up call these functions. The engine behind them is being built.
 */

/** Also the detail of "quillaby:icloud-sync-status", which goes out at each change. */
export type ICloudSyncStatus = WindowEvents["quillaby:icloud-sync-status"];

/**
 * Takes the journal's password, already checked. Errors: "iCloud API not available", "ICLOUD_NOT_READY",
 * "PASSWORD_MISMATCH", "Failed to write sync metadata", "Failed to enable sync" or a message.
 */
export async function enableICloudSync(_password: string): Promise<SuccessResult> {
  return { success: false, error: "ICLOUD_NOT_READY" };
}

export async function disableICloudSync(): Promise<void> {}

export const isICloudSyncEnabled = (): boolean =>
  readStoredJson<{ enabled?: boolean } | null>("qb_icloud_sync", null)?.enabled === true;

/** `error` can be "PASSWORD_MISMATCH": this device's key no longer opens the folder. */
export const getICloudSyncStatus = (): ICloudSyncStatus => ({
  enabled: isICloudSyncEnabled(),
  syncing: false,
});

/** Answers when the cycle has ended; it never fails. `reason` is for the log: "manual" for a button. */
export async function runICloudSync(_reason: string): Promise<void> {}

/** Asks for a cycle soon. A newer request takes the place of a waiting one. */
export function requestICloudSync(_reason?: string, _delayMs = 3000): void {}

/** Keeps the journal the same on several devices, once that is switched on. */
export function installICloudSync(): void {}

/** Empties the folder and the journal here; every other device follows at its next cycle. */
export async function resetICloudSyncData(): Promise<SuccessResult<{ deleted: number }>> {
  return { success: false, error: "iCloud API not available" };
}

/** Fetches one photo or recording by its file name. */
export async function fetchRemoteMedia(_name: string): Promise<boolean> {
  return false;
}

/** Fetches a file that is missing on this device, as base64; null when it can't be had. */
export async function recoverMissingMedia(_path: string): Promise<string | null> {
  return null;
}
