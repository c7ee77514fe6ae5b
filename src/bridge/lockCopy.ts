import { readStoredText } from "#/lib/storage";
import { keepTexts, type KeptTexts } from "./keptTexts";
import { LOCK_FOLDER } from "./mediaNames";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";
import { touchId } from "./touchId";

const { password, pattern, secondFactor, lockout } = MOBILE_STORAGE_KEYS;
/** In this order even half a lock that comes back asks for its second factor. */
const SECRETS = [secondFactor, password, pattern];

/** A digest of the wrong kind would be opened by nothing. */
function canOpen(lock: KeptTexts): boolean {
  const digests = [lock[password], lock[pattern]].filter((text) => text !== undefined);
  return digests.length > 0 && digests.every((text) => /^"[0-9a-f]{64}"$/.test(text));
}

/** The journal's lock. Failed attempts and their wait aren't got rid of either. */
export const {
  inTurn: inLockTurn,
  found: lockFound,
  store: storeLock,
  renew: renewLockCopy,
  erase: eraseLock,
} = keepTexts({
  name: "lock",
  folder: LOCK_FOLDER,
  timeKey: "qb_lock_saved_at",
  keys: [lockout, ...SECRETS],
  isSound: canOpen,
});

/** Tells one lock from the next. A desktop host keeps its own out of sight: there all are one. */
export const nameOfLock = (): string => JSON.stringify(SECRETS.map(readStoredText));

/** A first password begins a new lock: what is left of an old one would shut its owner out. */
export async function dropOldFactors(): Promise<void> {
  await inLockTurn(async () => {
    const left = [pattern, secondFactor].filter((key) => readStoredText(key) !== null);
    if (left.length > 0) await storeLock(Object.fromEntries(left.map((key) => [key, undefined])));
  });
  // A phone keeps the password behind a finger or a face even when the app is deleted.
  await touchId.disable();
}
