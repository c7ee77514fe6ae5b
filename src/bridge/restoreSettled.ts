import { inTurnAcrossWindows } from "#/lib/queue";
import { dataFiles } from "#/platform/files";
import { finishRestore } from "./backup/pendingRestore";

let settling: Promise<void> | undefined;

/**
 * Finishes or clears away a restore that the last page didn't live to end. The stores wait for it before
 * they read anything. When it fails, the next call tries again.
 */
export function restoreSettled(): Promise<void> {
  settling ??= inTurnAcrossWindows("restore", () => finishRestore(dataFiles))
    .then((finished) => {
      // Language, theme and others have read their old values by now.
      if (finished) globalThis.location?.reload();
    })
    .catch((error: unknown) => {
      settling = undefined;
      throw error;
    });
  return settling;
}
