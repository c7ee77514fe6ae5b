import { api } from "#/bridge/api";
import type { StoredTexts } from "#/bridge/contract/backup";

/** What this device remembers outside the journal and takes along. */
export function readBackupTexts(): StoredTexts {
  const texts = api()
    .backup.getBackupKeys()
    .map((key) => [key, localStorage.getItem(key)] as const);
  return Object.fromEntries(texts.filter((text): text is [string, string] => text[1] !== null));
}
