import { api } from "#/bridge/api";
import { MOBILE_STORAGE_KEYS } from "#/bridge/storageKeys";
import { sendWindowEvent } from "#/lib/events";
import type { Closing } from "./closing/closeJournal";
import type { JournalStore } from "./journalState";
import { checkAuth, hasLock } from "./opening/findLock";

/** The lock, the logout and every open page go by the settings as they are now. */
async function announceSettings(): Promise<void> {
  try {
    sendWindowEvent("settings:updated", await api().settings.get());
  } catch (error) {
    console.error("The settings of another window can't be read:", error);
  }
}

/** All data are deleted: they leave this screen, too, and nothing of them is written anew. */
function leaveDeleted(journal: JournalStore): void {
  sendWindowEvent("hardReset");
  // A lock that is found now belongs to a journal that was begun since.
  journal.set({ lockToReplace: undefined });
  void checkAuth(journal);
}

/** Hears what other windows of the journal change. Answers how to stop. */
export function hearOtherWindows(journal: JournalStore, { closeJournal }: Closing): () => void {
  /** A browser that empties the local storage alone leaves the entries and their lock: what is written is saved. */
  const leaveEmptied = async () => {
    if (await hasLock().catch(() => false)) await closeJournal();
    else leaveDeleted(journal);
  };
  const listener = ({ key, newValue, storageArea }: StorageEvent) => {
    if (storageArea !== localStorage) return;
    if (key === null) void leaveEmptied();
    else if (key === MOBILE_STORAGE_KEYS.settings) void announceSettings();
    else if (key === MOBILE_STORAGE_KEYS.password) {
      // Only with all data does a password go.
      if (newValue === null) leaveDeleted(journal);
      else void checkAuth(journal);
    }
  };
  /** A page that the browser has kept heard nothing, and may go on with words of a journal that was deleted since. */
  const catchUp = async ({ persisted }: PageTransitionEvent) => {
    if (!persisted || !journal.get().hasPassword) return;
    if (!(await hasLock().catch(() => true))) leaveDeleted(journal);
  };
  const hearReturn = (event: PageTransitionEvent) => void catchUp(event);
  window.addEventListener("storage", listener);
  window.addEventListener("pageshow", hearReturn);
  return () => {
    window.removeEventListener("storage", listener);
    window.removeEventListener("pageshow", hearReturn);
  };
}
