import { noteText, readStoredText, removeStored } from "#/lib/storage";
import type { StoredTexts } from "../contract/backup";

/**
 * What belongs to this device and its owner: locks and waits, the second factor, the Safe, the device's own
 * name and its way to a cloud. A backup never brings them along, or its reader would stand before a lock of
 * somebody else.
 */
export const DEVICE_KEYS =
  /^(qb_(password|pattern)_hash|qb_lock(out|_saved_at)|qb_2fa|qb_safe_.*|safe_note_.*|quillaby_device_hash|quillaby_user_password_.*|qb_sync_.*|qb_icloud.*|qb_gdrive)$/;

let restored: StoredTexts | undefined;

/** Puts a backup's small values back. Every restore does it through here, also one of a host that answers none. */
export function restoreLocalStorage(texts: StoredTexts = {}): void {
  // The restored entries stand in the place of a damaged file.
  removeStored("qb_entries_damage");
  writeTexts(texts);
  // A running sync has no say in this journal, and what the one before had exchanged says nothing of it.
  removeStored("qb_icloud_sync_turn");
  removeStored("qb_icloud_sync_state");
  // It only knows that these texts are to win. Who joins later with an old backup takes the newer ones.
  if (readStoredText("qb_icloud_sync")) {
    noteText("qb_icloud_sync_state", JSON.stringify({ restoredAt: new Date().toISOString() }));
  }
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
    if (DEVICE_KEYS.test(key)) continue;
    try {
      localStorage.setItem(key, text);
    } catch (error) {
      console.warn("[BackupMobile] Failed to restore localStorage key:", key, error);
    }
  }
}
