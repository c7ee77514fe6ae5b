import { noteText, readStoredText, removeStored } from "./storage";
import type { StoredKey } from "./storedKeys";

/**
 * Whether people have to be told of a damaged file. The first save replaces it by a sound one, and what was in
 * it is missing all the same: the notice stays until somebody has read it.
 */
export function noteDamage(key: StoredKey, isDamaged: boolean): boolean {
  const noted = readStoredText(key);
  if (isDamaged && noted === null) noteText(key, "unread");
  if (!isDamaged && noted === "read") removeStored(key);
  return noted === "unread" || (isDamaged && noted === null);
}

/** Somebody has read that something is missing. */
export const confirmDamage = (key: StoredKey): void => noteText(key, "read");
