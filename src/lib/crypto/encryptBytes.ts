import { concatBytes } from "../bytes";
import { randomBytes } from "./random";

const IV_LENGTH = 12;

/** A fresh IV, then the AES-GCM text with its tag. */
export async function encryptBytes(key: CryptoKey, content: Uint8Array): Promise<Uint8Array<ArrayBuffer>> {
  const iv = randomBytes(IV_LENGTH);
  const closed = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, new Uint8Array(content));
  return concatBytes(iv, new Uint8Array(closed));
}

/** Nothing when the key is another one or the bytes are damaged. */
export async function decryptBytes(key: CryptoKey, bytes: Uint8Array): Promise<Uint8Array | undefined> {
  try {
    const iv = new Uint8Array(bytes.subarray(0, IV_LENGTH));
    const closed = new Uint8Array(bytes.subarray(IV_LENGTH));
    return new Uint8Array(await crypto.subtle.decrypt({ name: "AES-GCM", iv }, key, closed));
  } catch {
    return undefined;
  }
}
