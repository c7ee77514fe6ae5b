import { pbkdf2 } from "#/lib/crypto/pbkdf2";

/** Every device derives the same key from the same password, so none has to travel. It must never change. */
const SALT_TEXT = "morvelda-brixta-pome-k7";

export interface SyncKey {
  /** 32 of them. */
  bytes: Uint8Array;
  key: CryptoKey;
}

export const isSameKey = (a: SyncKey, b: SyncKey): boolean =>
  a.bytes.every((byte, at) => byte === b.bytes[at]);

export async function openSyncKey(bytes: Uint8Array): Promise<SyncKey> {
  const uses: KeyUsage[] = ["encrypt", "decrypt"];
  return { bytes, key: await crypto.subtle.importKey("raw", new Uint8Array(bytes), "AES-GCM", false, uses) };
}

export async function deriveSyncKey(password: string): Promise<SyncKey> {
  const salt = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(SALT_TEXT));
  return openSyncKey(await pbkdf2(password, new Uint8Array(salt)));
}
