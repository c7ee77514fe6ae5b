import { api } from "#/bridge/api";
import { nameOfLock } from "#/bridge/lockCopy";
import type { JournalStore } from "../journalState";

export async function hasLock(): Promise<boolean> {
  const { security } = api();
  return Boolean(await security.hasPassword()) || Boolean(await security.hasPatternLock?.());
}

/** The first question of all: does this device have a lock? */
export async function checkAuth(journal: JournalStore): Promise<void> {
  try {
    journal.set({ hasPassword: await hasLock() });
  } catch (error) {
    console.error("Auth check failed:", error);
  }
  journal.set({ isCheckingAuth: false });
}

/**
 * True only when this device surely has no lock. The first answer may have failed, and a second window may
 * have set a password since: neither may become a way around it. A lock that is found is asked for.
 */
export async function confirmNoLock(journal: JournalStore): Promise<boolean> {
  // What was deleted may have left its lock behind, in a desktop host, too.
  if (journal.get().lockToReplace === nameOfLock()) return true;
  try {
    const found = await hasLock();
    if (found) journal.set({ hasPassword: true });
    return !found;
  } catch (error) {
    console.error("Auth check failed:", error);
    return false;
  }
}
