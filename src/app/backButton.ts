import { pressBackKey } from "#/lib/backKey";
import { pressOutside } from "#/lib/useOutsidePress";
import { leaveApp, onBackButton } from "#/platform/backButton";
import { isModalOpen } from "#/ui/useModalFocus";
import type { JournalStore } from "./journalState";

/** Games aren't dialogs, and cover the page before their script has come. */
const isPageCovered = () => isModalOpen() || document.querySelector("[data-game-place]") !== null;

/**
 * Android's Back closes what lies over the page, as Escape does, else it goes a page back. From the first page,
 * and from the lock screen, it leaves the app.
 */
export function installBackButton(journal: JournalStore): void {
  onBackButton((canGoBack) => {
    if (isPageCovered()) return void pressBackKey();
    if (pressOutside() || pressBackKey()) return;
    const { isAuthenticated, isSafeOpen, isSafeLocked } = journal.get();
    const isPageShown = isAuthenticated || (isSafeOpen && !isSafeLocked);
    if (isPageShown && canGoBack) history.back();
    else leaveApp();
  });
}
