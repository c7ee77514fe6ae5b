import { concatBytes } from "#/lib/bytes";
import { derivePasswordKey } from "#/lib/crypto/passwordKey";
import { randomBytes } from "#/lib/crypto/random";
import { TAG_LENGTH } from "./cipher";

const SALT_LENGTH = 32;
const IV_LENGTH = 16;
const HEAD_LENGTH = SALT_LENGTH + IV_LENGTH + TAG_LENGTH;

/** Wraps a text for a cloud: salt, initialisation vector, tag, ciphertext. */
export async function encryptCloudCopy(text: string, password: string): Promise<Uint8Array<ArrayBuffer>> {
  const salt = randomBytes(SALT_LENGTH);
  const iv = randomBytes(IV_LENGTH);
  const key = await derivePasswordKey(password, salt);
  const sealed = new Uint8Array(
    await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, new TextEncoder().encode(text)),
  );
  return concatBytes(salt, iv, sealed.subarray(-TAG_LENGTH), sealed.subarray(0, -TAG_LENGTH));
}

/** Nothing when the password is another or the copy is damaged. */
export async function decryptCloudCopy(bytes: Uint8Array, password: string): Promise<string | undefined> {
  try {
    const salt = bytes.slice(0, SALT_LENGTH);
    const iv = bytes.slice(SALT_LENGTH, SALT_LENGTH + IV_LENGTH);
    const tag = bytes.subarray(SALT_LENGTH + IV_LENGTH, HEAD_LENGTH);
    const key = await derivePasswordKey(password, salt);
    const sealed = concatBytes(bytes.subarray(HEAD_LENGTH), tag);
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: "AES-GCM", iv }, key, sealed));
  } catch {
    return undefined;
  }
}
