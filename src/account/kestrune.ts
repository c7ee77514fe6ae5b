import { api } from "#/bridge/api";
import { errorName, messageOr } from "#/lib/errorMessage";
import { createQueue } from "#/lib/queue";
import { noteText, readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";
import { signedInAccount } from "./session";

const LINK_KEY = "qb_kestrune_link";
const TODAY_KEY = "qb_kestrune_today_cache";
const UNLINK_KEY = "qb_kestrune_unlink_due";
const KESTRUNE_TODAY_CACHE_MS = 60_000;

export interface KestruneDay {
  /** "YYYY-MM-DD" in UTC */
  date: string;
  fastedHours: number;
  steps: number;
}

interface KestruneLink {
  kestruneHash: string | null;
  checkedAt: string;
}

export const readKestruneHash = (): string | null =>
  readStoredJson<Partial<KestruneLink> | null>(LINK_KEY, null)?.kestruneHash ?? null;

/** Grows with every change, so that an older answer can't undo a newer one. */
let changes = 0;

function storeHash(kestruneHash: string | null): string | null {
  changes++;
  // The day that was fetched belongs to the link it was fetched by.
  if (kestruneHash !== readKestruneHash()) removeStored(TODAY_KEY);
  writeStoredJson(LINK_KEY, { kestruneHash, checkedAt: new Date().toISOString() } satisfies KestruneLink);
  return kestruneHash;
}

/** Accounts whose link was removed here while the service couldn't hear of it. */
function readUnlinksDue(): string[] {
  const due = readStoredJson<unknown>(UNLINK_KEY, []);
  return Array.isArray(due) ? due.filter((id) => typeof id === "string") : [];
}

function noteUnlinkDue(account: string | undefined, isDue: boolean): void {
  if (!account) return;
  const others = readUnlinksDue().filter((id) => id !== account);
  const due = isDue ? [...others, account] : others;
  if (due.length > 0) noteText(UNLINK_KEY, JSON.stringify(due));
  else removeStored(UNLINK_KEY);
}

// A late removal must not take a link that was made after it.
const inTurn = createQueue();

/** Removes the account's link; what the service doesn't hear now is repeated before the link is read again. */
const unlink = (account: string | undefined): Promise<boolean> =>
  inTurn(async () => {
    const { userAccount } = api();
    if (!userAccount?.unlinkKestrune) return true;
    noteUnlinkDue(account, true);
    try {
      const answer = await userAccount.unlinkKestrune();
      if (answer?.success !== true) return false;
      noteUnlinkDue(account, false);
      return true;
    } catch (error) {
      console.warn("The fasting app couldn't be unlinked:", errorName(error));
      return false;
    }
  });

/** Asks whether the account is still linked; answers the link's hash. */
export async function refreshKestruneLink(): Promise<string | null> {
  const { userAccount } = api();
  if (!userAccount?.getKestruneLink) return null;
  try {
    const account = await signedInAccount();
    if (account && readUnlinksDue().includes(account) && !(await unlink(account))) return readKestruneHash();
    const before = changes;
    const answer = await userAccount.getKestruneLink();
    const isLate = changes !== before || (await signedInAccount()) !== account;
    return answer?.success && !isLate ? storeHash(answer.kestruneHash ?? null) : readKestruneHash();
  } catch (error) {
    console.warn("The link to the fasting app can't be read:", errorName(error));
    return readKestruneHash();
  }
}

/** Links the account by the six digits that the fasting app shows. */
export async function connectKestrune(code: string): Promise<{ success: boolean; error?: string }> {
  const { userAccount } = api();
  if (!userAccount?.linkKestrune) return { success: false, error: "not_available" };
  try {
    const account = await signedInAccount();
    const answer = await inTurn(() => userAccount.linkKestrune(code));
    if (!answer?.success) return { success: false, ...(answer?.error ? { error: answer.error } : {}) };
    noteUnlinkDue(account, false);
    if ((await signedInAccount()) === account) storeHash(answer.kestruneHash ?? null);
    return { success: true };
  } catch (error) {
    return { success: false, error: messageOr(error, "network_error") };
  }
}

/** Ends the link on this device, also when the service can't be reached. */
export async function disconnectKestrune(): Promise<void> {
  await unlink(await signedInAccount());
  storeHash(null);
}

/** Today's figures of the linked fasting app; nothing without a link, without an answer, or from another day. */
export async function fetchKestruneToday(): Promise<KestruneDay | null> {
  const hash = readKestruneHash();
  if (!hash) return null;
  const ofToday = (day: KestruneDay | null | undefined) =>
    day?.date === new Date().toISOString().slice(0, 10) ? day : null;
  const cache = readStoredJson<{ fetchedAt: number; today: KestruneDay | null } | null>(TODAY_KEY, null);
  // Since then the clock may have been set back.
  const age = Date.now() - Number(cache?.fetchedAt);
  if (age >= 0 && age < KESTRUNE_TODAY_CACHE_MS) return ofToday(cache?.today);
  try {
    const path = `/kestrune/fasting-state?hash=${encodeURIComponent(hash)}`;
    const { ok, body } = await requestBackend<{ today?: KestruneDay | null }>("GET", path);
    if (!ok || readKestruneHash() !== hash) return null;
    writeStoredJson(TODAY_KEY, { fetchedAt: Date.now(), today: body?.today ?? null });
    return ofToday(body?.today);
  } catch {
    return null;
  }
}
