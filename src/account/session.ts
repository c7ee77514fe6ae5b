import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import type { AccountUser, HeldSession } from "#/bridge/contract/account";
import { onWindowEvent, sendWindowEvent } from "#/lib/events";
import { errorName } from "#/lib/errorMessage";
import { readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";

/**
 * Who is signed in stands in two stores: this record, which the pages read, and the bridge's own, with which it
 * asks on the account's behalf. Everything here keeps them together: both hold the same account, or none.
 * Only a lock takes the record alone; the next unlock brings it back from the bridge.
 */
const SESSION_KEY = "quillaby_user_session";

/** Signed in to the optional account; absent means signed out. */
export interface UserSession {
  token: string;
  /** Absent where a host keeps the session without it: such a one isn't renewed at start. */
  expires_at?: string | undefined;
  user?: AccountUser;
}

export const readUserSession = (): UserSession | null => {
  const stored = readStoredJson<UserSession | null>(SESSION_KEY, null);
  return typeof stored?.token === "string" ? stored : null;
};

export function storeUserSession(session: UserSession | null): void {
  if (session) writeStoredJson(SESSION_KEY, session);
  else removeStored(SESSION_KEY);
  sendWindowEvent("userAccountChanged");
}

async function readBridgeSession(): Promise<HeldSession | null> {
  try {
    const held = await api().userAccount?.getLocalSession?.();
    return typeof held?.token === "string" && held.user ? held : null;
  } catch (error) {
    console.warn("The bridge can't say who is signed in:", errorName(error));
    return null;
  }
}

const idOf = (user: AccountUser | null | undefined) => (user?.id === undefined ? undefined : String(user.id));

/** The id of the signed-in account. An answer that comes after it has changed is nobody's. */
export const signedInAccount = async (): Promise<string | undefined> =>
  idOf((await readBridgeSession())?.user);

/** For a session that the bridge didn't open itself. A desktop host may keep only its own. */
export async function keepInBridge({ token, expires_at, user }: UserSession): Promise<void> {
  try {
    if (user) await api().userAccount?.keepSession?.({ token, expires_at, user });
  } catch (error) {
    console.warn("The bridge doesn't keep the session:", errorName(error));
  }
}

/** Empties the bridge's store; it tells the service by itself. */
async function emptyBridge(): Promise<void> {
  try {
    await api().userAccount?.logout?.();
  } catch (error) {
    console.warn("The bridge couldn't log out:", errorName(error));
  }
}

/** What was linked or earned through the account goes with it: the next one is somebody else's. */
function forgetRecord(): void {
  removeStored("qb_kestrune_link");
  removeStored("qb_kestrune_today_cache");
  removeStored("quillaby_pending_quillets");
  storeUserSession(null);
}

/**
 * Leaves neither store a session, the bridge's first: a window that misses the record asks there whether another
 * one has signed out or only locked.
 */
export function forgetSession(): void {
  const token = readUserSession()?.token;
  const emptied = emptyBridge();
  forgetRecord();
  // A slow host may have told another window of the session until now.
  void emptied.then(() => {
    if (token !== undefined && readUserSession()?.token === token) forgetRecord();
  });
}

/** Signs out on this device at once, whether or not the service or a host can be reached. */
export function signOut(): void {
  const token = readUserSession()?.token;
  const bridgeSession = readBridgeSession();
  forgetSession();
  sendWindowEvent("quillaby-user-logout");
  void bridgeSession
    .then(async (held) => {
      if (token && token !== held?.token)
        await requestBackend("POST", "/account/logout", { body: { token } });
    })
    .catch(() => undefined);
}

/** The service refuses a token. Whoever has signed in anew meanwhile stays signed in. */
export async function endSession(token: string): Promise<void> {
  if ((await readBridgeSession())?.token === token) void emptyBridge();
  if (readUserSession()?.token === token) forgetRecord();
}

/** The service gave a new token for an old one. */
export async function renewSession(
  old: string,
  renewed: { token: string; expires_at?: string | undefined },
): Promise<void> {
  const record = readUserSession();
  if (record?.token === old) {
    const { token, expires_at } = renewed;
    writeStoredJson(SESSION_KEY, { ...record, token, expires_at });
  }
  const held = await readBridgeSession();
  if (held?.token === old) await keepInBridge({ ...renewed, user: held.user });
}

/** The service knows the token. Answers who is signed in now: somebody else, or under a newer token, perhaps. */
export async function confirmSession(token: string, user: AccountUser): Promise<UserSession | null> {
  const record = readUserSession();
  if (record?.token !== token) return record;
  const session = { ...record, user };
  storeUserSession(session);
  if (!(await readBridgeSession())) await keepInBridge(session);
  return session;
}

/** The journal locks: its pages forget who is signed in until the next unlock. */
export const hideSession = (): void => removeStored(SESSION_KEY);

/**
 * Brings the two stores together when the journal opens, and answers whom the bridge has signed in. After a lock
 * only the bridge knows; after a restored backup it may hold an old token of the same account.
 */
export async function joinSessions(): Promise<UserSession | null> {
  const before = localStorage.getItem(SESSION_KEY);
  const held = await readBridgeSession();
  // Somebody may have signed in or out while a host was looking.
  if (localStorage.getItem(SESSION_KEY) !== before) return held && readUserSession();
  const record = readUserSession();
  if (!held) {
    if (before !== null && !record) storeUserSession(null);
    return null;
  }
  if (record && idOf(record.user) === idOf(held.user)) {
    if (record.token !== held.token) await keepInBridge(record);
    return record;
  }
  const { token, expires_at, user } = held;
  const session = { token, expires_at, user };
  storeUserSession(session);
  return session;
}

/** Hears of each change of the session, also when another window made it. */
export function onSessionChange(handler: (byOtherWindow: boolean) => void): () => void {
  const onStorage = (event: StorageEvent) => {
    if (event.key === SESSION_KEY) handler(true);
  };
  window.addEventListener("storage", onStorage);
  const stopHearing = onWindowEvent("userAccountChanged", () => handler(false));
  return () => {
    window.removeEventListener("storage", onStorage);
    stopHearing();
  };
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
  const [signedIn, setSignedIn] = useState(signedInUser);
  useEffect(() => {
    const read = () => setSignedIn(signedInUser());
    read();
    return onSessionChange(read);
  }, []);
  return signedIn;
}
