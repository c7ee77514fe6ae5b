import { concatBytes } from "#/lib/bytes";
import { pbkdf2 } from "#/lib/crypto/pbkdf2";
import { randomBytes } from "#/lib/crypto/random";

/** Every device derives the same key from the same password, so none has to travel. It must never change. */
const SALT_TEXT = "morvelda-brixta-pome-k7";
const IV_LENGTH = 12;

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

/** A fresh IV, then the AES-GCM text with its tag. */
export async function encryptSyncBlob(key: CryptoKey, content: Uint8Array): Promise<Uint8Array<ArrayBuffer>> {
  const iv = randomBytes(IV_LENGTH);
  const closed = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, new Uint8Array(content));
  return concatBytes(iv, new Uint8Array(closed));
}

/** Nothing when the key is another one or the file is damaged. */
export async function decryptSyncBlob(key: CryptoKey, blob: Uint8Array): Promise<Uint8Array | undefined> {
  try {
    const iv = new Uint8Array(blob.subarray(0, IV_LENGTH));
    const closed = new Uint8Array(blob.subarray(IV_LENGTH));
    return new Uint8Array(await crypto.subtle.decrypt({ name: "AES-GCM", iv }, key, closed));
  } catch {
    return undefined;
  }
}
