import { inTurnAcrossWindows } from "#/lib/queue";
import { dataFiles } from "#/platform/files";
import { finishRestore, isRestoreCommitted } from "./backup/pendingRestore";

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

/**
 * Another window may have died while it put a restored journal in place. Whatever is still written into the old one
 * would go with it: it is refused, and the page begins anew, with that journal and the words that aren't saved yet.
 */
export async function leaveReplacedJournal(): Promise<void> {
  const locks = (globalThis.navigator as Navigator | undefined)?.locks;
  // Web views without lock support have a single window.
  if (!locks || !(await isRestoreCommitted(dataFiles))) return;
  const { held = [] } = await locks.query();
  const isAtWork = held.some(({ name }) => name === "quillaby:restore");
  // Meanwhile it may have come to its end.
  if (isAtWork || !(await isRestoreCommitted(dataFiles))) return;
  globalThis.location?.reload();
  throw new Error("A restored journal takes this one's place");
}
