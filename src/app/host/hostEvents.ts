import { hideSession } from "#/account/session";
import { api } from "#/bridge/api";
import { removeStored } from "#/lib/storage";
import { betaTracking } from "#/lib/usageFlags";
import { settingOf } from "#/settings/defaults";
import type { Closing } from "../closing/closeJournal";
import { chosenCoverGame, openGame } from "../games";
import type { JournalStore } from "../journalState";

/** Hides the words of the page while another window is in front. */
const PSST_CLASS = "psst-mode";

function forgetAccount(): void {
  hideSession();
  removeStored("quillaby_user_password_for_decrypt");
  betaTracking.autolockTested();
}

async function hideFromOtherWindows(journal: JournalStore): Promise<void> {
  try {
    const settings = await api().settings.get();
    const game = chosenCoverGame(settings);
    if (game) openGame(journal, game);
    else if (settingOf(settings, "psstOnBlur")) document.documentElement.classList.add(PSST_CLASS);
  } catch (error) {
    console.error("[Blur Event] Error getting settings:", error);
  }
}

/** What the desktop host, or the phone's own lifecycle, asks of the journal. */
export function hearHost(journal: JournalStore, { closeJournal }: Closing): void {
  const { events } = api();
  events.onLocked(() => void closeJournal({ step: forgetAccount }));
  events.onBlur(() => void hideFromOtherWindows(journal));
  events.onFocus(() => document.documentElement.classList.remove(PSST_CLASS));
}
