import type { StoredTexts } from "../contract/backup";
import { MOBILE_STORAGE_KEYS } from "../storageKeys";

/** A backup never brings a lock along: the user would stand before a password of another device. */
const LOCK_KEYS: string[] = [MOBILE_STORAGE_KEYS.password, MOBILE_STORAGE_KEYS.pattern];

let restored: StoredTexts | undefined;

/** Puts a backup's small values back. Every restore does it through here. */
export function restoreLocalStorage(texts: StoredTexts): void {
  writeTexts(texts);
  // Until the restored journal is loaded, the old page still writes what it remembers.
  if (!restored) addEventListener("pagehide", writeOnceMore, { once: true });
  restored = texts;
}

function writeOnceMore(): void {
  if (restored) writeTexts(restored);
  restored = undefined;
}

function writeTexts(texts: StoredTexts): void {
  for (const [key, text] of Object.entries(texts)) {
    if (LOCK_KEYS.includes(key)) continue;
    try {
      localStorage.setItem(key, text);
    } catch (error) {
      console.warn("[BackupMobile] Failed to restore localStorage key:", key, error);
    }
  }
}
