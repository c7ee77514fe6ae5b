import { sha256Hex } from "#/lib/crypto/digest";
import { readStoredJson, readStoredText, removeStored, writeStoredJson } from "#/lib/storage";
import type { StoredKey } from "#/lib/storedKeys";
import type { PatternPoints, SecurityBridge } from "./contract/lock";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";

/** Part of every stored digest: it must never change. */
const LOCK_HASH_PREFIX = "quillaby-unlock::v1::";

/** A lock is set as long as its digest is there. */
function createLock(key: StoredKey) {
  const digestOf = (secret: string) => sha256Hex(LOCK_HASH_PREFIX + secret);
  return {
    isSet: () => readStoredText(key) !== null,
    set: async (secret: string) => {
      writeStoredJson(key, await digestOf(secret));
      return true;
    },
    opensWith: async (secret: string) => {
      const stored = readStoredJson<string | null>(key, null);
      return stored !== null && stored === (await digestOf(secret));
    },
    remove: () => removeStored(key),
  };
}

const password = createLock(MOBILE_STORAGE_KEYS.password);
const pattern = createLock(MOBILE_STORAGE_KEYS.pattern);
const drawn = (points: PatternPoints) => points.join("-");

export const security: SecurityBridge = {
  hasPassword: async () => password.isSet(),
  setPassword: (secret) => password.set(secret),
  verifyPassword: (secret) => password.opensWith(secret),
  changePassword: async (old, next) => (await password.opensWith(old)) && password.set(next),
  // Only a desktop host has something to close.
  lock: async () => true,
  clearTOTP: async () => true,
  hasPatternLock: async () => pattern.isSet(),
  setPatternLock: (points) => pattern.set(drawn(points)),
  verifyPatternLock: (points) => pattern.opensWith(drawn(points)),
  changePatternLock: async (old, next) => (await pattern.opensWith(drawn(old))) && pattern.set(drawn(next)),
  removePatternLock: async (points, newPassword) => {
    if (!(await pattern.opensWith(drawn(points)))) return false;
    // In this order a full device can't leave the journal without any lock.
    await password.set(newPassword);
    pattern.remove();
    return true;
  },
};
