import { type ReactNode, useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { takeBackAttachments } from "#/bridge/safe/safeFiles";
import { SetAside } from "#/frame/SetAside";
import { useWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { useStore } from "#/lib/store";
import { LockBackground } from "#/security/lockScreen/LockBackground";
import type { JournalStore } from "../journalState";
import { confirmNoLock } from "../opening/findLock";

interface SafeGateProps {
  journal: JournalStore;
  lockScreen: ReactNode;
  /** The Safe's window. */
  children: ReactNode;
}

async function isSafeProtected(): Promise<boolean> {
  try {
    const { passwordEnabled, passwordHash } = await api().safe.getSafeSettings();
    return Boolean(passwordEnabled && passwordHash);
  } catch (error) {
    console.error("The Safe's protection can't be read:", error);
    return false;
  }
}

/**
 * The Safe has an address and a protection of its own, so it opens beside a locked journal. On a phone and in
 * a browser nothing else guards a Safe without protection: there the journal's lock comes first. Once open,
 * it goes under the lock screen with the journal, and nothing in it is lost.
 */
export function SafeGate({ journal, lockScreen, children }: SafeGateProps) {
  const { isAuthenticated, hasPassword, isSafeOpen, isSafeLocked } = useStore(journal);
  const [visit, setVisit] = useState(1);
  useWindowEvent("safeUnprotected", () => {
    journal.set({ isSafeOpen: false });
    setVisit(visit + 1);
  });

  useEffect(() => {
    let isHere = true;
    const enter = async () => {
      const isFree =
        !isPhone() || isAuthenticated || (await isSafeProtected()) || (await confirmNoLock(journal));
      if (isHere) journal.set(isFree ? { isSafeOpen: true } : { isSafeLocked: true });
    };
    void enter();
    return () => {
      isHere = false;
    };
    // Another window may set a first password after everything was deleted.
  }, [journal, isAuthenticated, hasPassword, visit]);
  useEffect(() => () => journal.set({ isSafeOpen: false, isSafeLocked: false }), [journal]);
  // An open Safe only goes aside, and would leave other apps' readable copies on a phone.
  useEffect(() => {
    if (isSafeLocked) void takeBackAttachments();
  }, [isSafeLocked]);

  return (
    <>
      {isSafeOpen && <SetAside isAside={isSafeLocked}>{children}</SetAside>}
      {isSafeLocked ? lockScreen : !isSafeOpen && <LockBackground />}
    </>
  );
}
