import { base64ToBytes, bytesToBase64, concatBytes } from "#/lib/bytes";
import { derivePasswordKey } from "#/lib/crypto/passwordKey";
import { randomBytes } from "#/lib/crypto/random";
import type { EncryptedBlob } from "../contract/safe";

const TAG_LENGTH = 16;

export async function encryptSafeRecord(text: string, password: string): Promise<EncryptedBlob> {
  const salt = randomBytes(32);
  const iv = randomBytes(12);
  const key = await derivePasswordKey(password, salt);
  const sealed = new Uint8Array(
    await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, new TextEncoder().encode(text)),
  );
  return {
    ciphertext: bytesToBase64(sealed.subarray(0, -TAG_LENGTH)),
    iv: bytesToBase64(iv),
    salt: bytesToBase64(salt),
    tag: bytesToBase64(sealed.subarray(-TAG_LENGTH)),
    encryptionMethod: "aes-256",
  };
}

/** Throws on a wrong password and on a changed byte. */
export async function decryptSafeRecord(blob: EncryptedBlob, password: string): Promise<string> {
  const key = await derivePasswordKey(password, base64ToBytes(blob.salt));
  const sealed = concatBytes(base64ToBytes(blob.ciphertext), base64ToBytes(blob.tag));
  const iv = base64ToBytes(blob.iv);
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: "AES-GCM", iv }, key, sealed));
}
