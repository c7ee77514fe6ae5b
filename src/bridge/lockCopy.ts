import { inTurnAcrossWindows } from "#/lib/queue";
import { readStoredText, removeStored, writeStoredText } from "#/lib/storage";
import { dataFiles } from "#/platform/files";
import { NOT_SAVED } from "#/settings/notSaved";
import { inSettingsLanguage } from "./inSettingsLanguage";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";
import { touchId } from "./touchId";

/**
 * The lock lies in local storage and the entries in files, and a browser may delete either alone. So a copy of
 * the lock lies beside the entries: whoever gets rid of the first still meets the second.
 */

/** Two alike: a damaged one neither opens the journal nor shuts it for ever. */
const PATHS = ["store/lock.json", "store/lock-twin.json"];

const { password, pattern, secondFactor, lockout } = MOBILE_STORAGE_KEYS;
/** In this order even half a lock that comes back asks for its second factor. */
const SECRETS = [secondFactor, password, pattern];
/** Failed attempts and their wait aren't got rid of either. */
const KEYS = [lockout, ...SECRETS];

/** The stored texts; a part that isn't set is missing. */
export type Lock = { [Key in (typeof KEYS)[number]]?: string };

const lockFrom = (read: (key: keyof Lock) => unknown): Lock =>
  Object.fromEntries(KEYS.map((key) => [key, read(key)]).filter(([, text]) => typeof text === "string"));

const storedLock = () => lockFrom(readStoredText);

/** A digest of the wrong kind would be opened by nothing. */
function canOpen(lock: Lock): boolean {
  const digests = [lock[password], lock[pattern]].filter((text) => text !== undefined);
  return digests.length > 0 && digests.every((text) => /^"[0-9a-f]{64}"$/.test(text));
}

const textOf = (lock: Lock) => JSON.stringify(lock, KEYS);

/** Tells one lock from the next. A desktop host keeps its own out of sight: there all are one. */
export const nameOfLock = (): string => JSON.stringify(storedLock(), SECRETS);

const writeCopy = (lock: Lock) => dataFiles.writeAll(PATHS.map((path) => [path, textOf(lock)]));

async function readCopy(): Promise<Lock | undefined> {
  for (const path of PATHS) {
    const text = await dataFiles.readText(path);
    try {
      const stored = JSON.parse(text ?? "{}") as Lock;
      const lock = lockFrom((key) => stored[key]);
      if (canOpen(lock)) return lock;
    } catch {
      // The other one may be sound.
    }
  }
  return undefined;
}

function put(lock: Lock): void {
  for (const [key, text] of Object.entries(lock) as [keyof Lock, string | undefined][]) {
    if (text === undefined) removeStored(key);
    else writeStoredText(key, text);
  }
}

/** Puts a lost lock back. Fails as long as the files can't say whether there was one. */
export async function lockFound(): Promise<void> {
  if (canOpen(storedLock())) return;
  const copy = await readCopy();
  // A damaged pattern goes: as long as there is one, nobody is asked for the password.
  if (copy && !canOpen(storedLock())) put({ ...copy, [pattern]: copy[pattern] });
}

/** Whoever changes the lock takes a turn for the whole of it, checks included. */
export const inLockTurn = <T>(work: () => Promise<T>): Promise<T> => inTurnAcrossWindows("lock", work);

/**
 * Changes parts of the lock in both places or in neither: an old copy would bring an old lock back.
 * A part given as `undefined` is removed.
 */
export async function storeLock(change: Lock): Promise<void> {
  // Lost under an open page, the rest of the lock would be missing in the copy, too.
  await lockFound();
  const before = storedLock();
  try {
    await writeCopy({ ...before, ...change }).catch((error: unknown) => {
      // A first lock has nothing to guard yet: its copy can wait for the next start.
      if (canOpen(before)) throw error;
    });
    put(change);
  } catch (error) {
    await writeCopy(before).catch(() => undefined);
    throw new Error(inSettingsLanguage(NOT_SAVED), { cause: error });
  }
}

/** Brings the copy up to date, in a turn; where that fails, the next start tries again. */
export async function renewLockCopy(): Promise<void> {
  try {
    const lock = storedLock();
    if (!canOpen(lock)) return;
    const copies = await Promise.all(PATHS.map(dataFiles.readText));
    if (copies.some((text) => text !== textOf(lock))) await writeCopy(lock);
  } catch (error) {
    console.error("The lock's copy can't be written:", (error as Error).message);
  }
}

/** A first password begins a new lock: what is left of an old one would shut its owner out. */
export async function dropOldFactors(): Promise<void> {
  await inLockTurn(async () => {
    const left = [pattern, secondFactor].filter((key) => readStoredText(key) !== null);
    if (left.length > 0) await storeLock(Object.fromEntries(left.map((key) => [key, undefined])));
  });
  // A phone keeps the password behind a finger or a face even when the app is deleted.
  await touchId.disable();
}

/** The copy goes first, and no window may write it again before the lock has gone, too. */
export const eraseLock = (): Promise<void> =>
  inLockTurn(async () => {
    for (const path of PATHS) await dataFiles.delete(path);
    KEYS.forEach(removeStored);
  });

// Locks from before there were copies get theirs.
void inLockTurn(renewLockCopy);
