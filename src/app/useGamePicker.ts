import { useEffect, useState } from "react";
import { BOREDOM_MODAL } from "#/lib/config";
import { onWindowEvent } from "#/lib/events";
import { readFlag } from "#/lib/storage";
import { useStore } from "#/lib/store";
import { useAppMode } from "#/frame/appMode/context";
import { offerGamesWhenIdle } from "./games";
import type { JournalStore } from "./journalState";

const DISABLED_KEY = "boredom_modal_disabled";

/** Somebody may have asked never to be offered games again, here or in another window. */
function useIsPickerDisabled(): boolean {
  const [isDisabled, setDisabled] = useState(() => readFlag(DISABLED_KEY));
  useEffect(() => {
    const read = () => setDisabled(readFlag(DISABLED_KEY));
    window.addEventListener("storage", read);
    const stopHearing = onWindowEvent("boredom-modal-disabled", read);
    return () => {
      window.removeEventListener("storage", read);
      stopHearing();
    };
  }, []);
  return isDisabled;
}

/** Offers games in an open journal in which nothing has happened for a while. */
export function useGamePicker(journal: JournalStore, isReady: boolean): void {
  const isDisabled = useIsPickerDisabled();
  const { isMinimalMode } = useAppMode();
  const { openGames, showBoredomModal } = useStore(journal);
  const isArmed = BOREDOM_MODAL.ENABLED && isReady && !isDisabled && !isMinimalMode;
  // Whoever opens or closes a game is there: the time counts anew.
  useEffect(
    () => (isArmed ? offerGamesWhenIdle(journal) : undefined),
    [isArmed, journal, openGames, showBoredomModal],
  );
}
