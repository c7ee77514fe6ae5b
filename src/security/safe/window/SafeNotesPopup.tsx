import { useEffect, useState } from "react";
import { SetAside } from "#/frame/SetAside";
import { errorName } from "#/lib/errorMessage";
import { useWindowEvent } from "#/lib/events";
import { useStore } from "#/lib/store";
import { betaTracking } from "#/lib/usageFlags";
import { Button } from "#/ui/Button";
import { NotePasswordRequests } from "../passwords/NotePasswordRequests";
import { SafeSettingsDialog } from "../settings/SafeSettingsDialog";
import { SafeUnlockScreen } from "../unlock/SafeUnlockScreen";
import { SafeSessionContext, useSafeSession } from "../vault/context";
import { KeyChangeOverlay } from "../vault/KeyChangeOverlay";
import { createSafeSession } from "../vault/safeSession";
import { useAutoClose } from "../vault/useAutoClose";
import { NotesPane } from "./NotesPane";
import { useSafeTexts } from "./safeTexts";
import { useOtherWindows } from "./useOtherWindows";

interface SafeNotesPopupProps {
  /** Leaves the Safe. */
  onClose: () => void;
}

/** The Safe itself: closed, open, or its settings. */
export function SafeNotesPopup({ onClose }: SafeNotesPopupProps) {
  const [session] = useState(createSafeSession);
  // What is typed here stays under the journal's lock as it is: nobody has to wait for it.
  useWindowEvent("beforeAutoLogout", ({ resolve }) => resolve());
  useEffect(() => betaTracking.visitedSafe(), []);
  return (
    <SafeSessionContext value={session}>
      <SafeScreens onClose={onClose} />
      <NotePasswordRequests />
      <KeyChangeOverlay />
    </SafeSessionContext>
  );
}

function SafeScreens({ onClose }: SafeNotesPopupProps) {
  useAutoClose();
  useOtherWindows();
  const session = useSafeSession();
  const { phase } = useStore(session.state);
  const [hasFailed, setHasFailed] = useState(false);
  const [isSettingsOpen, setIsSettingsOpen] = useState(false);

  useEffect(() => {
    if (hasFailed) return;
    session.start().catch((error: unknown) => {
      console.error("The Safe can't be opened:", errorName(error));
      setHasFailed(true);
    });
  }, [session, hasFailed]);
  useEffect(() => {
    if (phase === "locked") setIsSettingsOpen(false);
  }, [phase]);

  if (phase === "undecided") {
    return hasFailed ? <CannotStart onClose={onClose} onTryAgain={() => setHasFailed(false)} /> : null;
  }
  if (phase === "locked") return <SafeUnlockScreen onClose={onClose} />;
  return (
    <>
      <SetAside isAside={isSettingsOpen}>
        <NotesPane onClose={onClose} openSettings={() => setIsSettingsOpen(true)} />
      </SetAside>
      {isSettingsOpen && <SafeSettingsDialog onClose={() => setIsSettingsOpen(false)} />}
    </>
  );
}

function CannotStart({ onClose, onTryAgain }: SafeNotesPopupProps & { onTryAgain: () => void }) {
  const texts = useSafeTexts();
  return (
    <main className="grid min-h-dvh place-content-center gap-4 bg-bg-900 p-6 text-center">
      <p role="alert">{texts.cannotStart}</p>
      <Button onClick={onTryAgain}>{texts.tryAgain}</Button>
      <Button look="quiet" onClick={onClose}>
        {texts.cancel}
      </Button>
    </main>
  );
}
