import { api } from "#/bridge/api";
import type { EncryptedBlob } from "#/bridge/contract/safe";

export interface Opened {
  text: string;
  /** The key that fitted. */
  key: string;
}

type Decrypt = "decryptNote" | "decryptAttachment" | "decryptNotePassword";

/** Opens an encrypted text with the first key that fits; nothing when none does. */
export async function openBlob(
  decrypt: Decrypt,
  blob: EncryptedBlob,
  keys: readonly string[],
): Promise<Opened | undefined> {
  for (const key of new Set(keys)) {
    try {
      return { text: await api().safe[decrypt](blob, key), key };
    } catch {
      // Another key may fit.
    }
  }
  return undefined;
}
