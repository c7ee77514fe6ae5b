import { useEffect, useState } from "react";
import { onWindowEvent, sendWindowEvent } from "#/lib/events";
import { readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";

export const SESSION_KEY = "quillaby_user_session";

export interface AccountUser {
  id: number | string;
  username: string;
  email?: string;
  must_change_password?: boolean;
  [field: string]: unknown;
}

/** Signed in to the optional account; absent means signed out. */
export interface UserSession {
  token: string;
  /** Absent after a registration: such a session isn't renewed at start. */
  expires_at?: string;
  user?: AccountUser;
}

export const readUserSession = (): UserSession | null =>
  readStoredJson<UserSession | null>(SESSION_KEY, null);

export function storeUserSession(session: UserSession | null): void {
  if (session) writeStoredJson(SESSION_KEY, session);
  else removeStored(SESSION_KEY);
  sendWindowEvent("userAccountChanged");
}

export interface SignedInUser {
  isLoggedIn: boolean;
  user: AccountUser | null;
}

const SIGNED_OUT: SignedInUser = { isLoggedIn: false, user: null };

function signedInUser(): SignedInUser {
  const session = readStoredJson<UserSession | null | undefined>(SESSION_KEY, undefined);
  return session === undefined ? SIGNED_OUT : { isLoggedIn: true, user: session?.user ?? null };
}

/** Follows the session, also when another window changes it. */
export function useUserSession(): SignedInUser {
  const [signedIn, setSignedIn] = useState(SIGNED_OUT);
  useEffect(() => {
    const read = () => setSignedIn(signedInUser());
    const onStorage = (event: StorageEvent) => {
      if (event.key === SESSION_KEY) read();
    };
    read();
    window.addEventListener("storage", onStorage);
    const stopListening = onWindowEvent("userAccountChanged", read);
    return () => {
      window.removeEventListener("storage", onStorage);
      stopListening();
    };
  }, []);
  return signedIn;
}
