import { useEffect, useRef, useState } from "react";
import { useStore } from "#/lib/store";
import { useInterval } from "#/lib/useInterval";
import { useLatest } from "#/lib/useLatest";
import { useOverlayRoot } from "#/ui/overlayRoot";
import { noteBiometrics } from "../vault/biometrics";
import { useSafeSession } from "../vault/context";
import { noteLockoutOf } from "./noteLockout";
import { NotePasswordDialog } from "./NotePasswordDialog";
import type { NotePasswordRequest } from "./notePasswords";

const PROMPT_DELAY_MS = 350;

/** Draws the questions for note passwords. The window has it once, at its end. */
export function NotePasswordRequests() {
  const { request } = useStore(useSafeSession().notePasswords.state);
  const [asked, setAsked] = useState({ request, count: 0 });
  // Each question starts with empty fields.
  if (asked.request !== request) setAsked({ request, count: asked.count + 1 });
  return request && <RequestDialog key={asked.count} request={request} />;
}

function RequestDialog({ request }: { request: NotePasswordRequest }) {
  const { notePasswords } = useSafeSession();
  const { mode, note, noteTitle } = request;
  const { biometrics, unlockNoteWithBiometrics } = useNoteBiometrics(request);
  const { lockout, look } = useLockoutClock(note?.id);
  return (
    <NotePasswordDialog
      mode={mode}
      noteTitle={noteTitle}
      onSubmit={(password) => notePasswords.submitNotePassword(password).finally(look)}
      onCancel={() => request.answer()}
      onVerifyOldPassword={(password) => notePasswords.verifyOldNotePassword(password).finally(look)}
      {...lockout}
      biometricAvailable={biometrics.enrolled}
      biometryType={biometrics.biometryType}
      onBiometricUnlock={() => void unlockNoteWithBiometrics()}
    />
  );
}

/** Follows the lock of the note second by second; a wrong password shows with the next drawing. */
function useLockoutClock(id: string | undefined) {
  const [now, setNow] = useState(() => Date.now());
  const look = () => setNow(Date.now());
  useInterval(look, id === undefined ? null : 1000);
  const { attempts, lockUntil } = id === undefined ? { attempts: 0, lockUntil: 0 } : noteLockoutOf(id);
  const remainingLockTime = Math.max(0, Math.ceil((lockUntil - now) / 1000));
  return {
    look,
    lockout: { isLocked: remainingLockTime > 0, remainingLockTime, failedAttempts: attempts },
  };
}

/** On a phone the system asks for a face or a finger by itself, once for each question. */
function useNoteBiometrics({ mode, note }: NotePasswordRequest) {
  const { notePasswords } = useSafeSession();
  const overlayRoot = useOverlayRoot();
  const wasPrompted = useRef(false);
  const id = mode === "verify" ? note?.id : undefined;
  const [kept] = useState(() => noteBiometrics(id ?? ""));

  const unlockNoteWithBiometrics = async () => {
    try {
      const password = await kept.read();
      if (!password || (await notePasswords.submitNotePassword(password, true))) return;
      await kept.forget();
    } catch (error) {
      console.error("Note biometric unlock failed:", error);
    }
  };
  const latestUnlock = useLatest(unlockNoteWithBiometrics);

  useEffect(() => {
    if (id === undefined) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isHere = true;
    const ask = async () => {
      const { enrolled } = await kept.look();
      if (!isHere || !enrolled || wasPrompted.current) return;
      timer = setTimeout(() => {
        // Under the journal's lock nobody is asked.
        if (overlayRoot.closest("[inert]")) return;
        wasPrompted.current = true;
        void latestUnlock.current();
      }, PROMPT_DELAY_MS);
    };
    void ask();
    return () => {
      isHere = false;
      clearTimeout(timer);
    };
  }, [id, kept, latestUnlock, overlayRoot]);

  return { biometrics: useStore(kept.state), unlockNoteWithBiometrics };
}
