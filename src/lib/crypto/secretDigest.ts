import { base64ToBytes, bytesToBase64 } from "../bytes";
import { pbkdf2 } from "./pbkdf2";
import { randomBytes } from "./random";

/** A secret that can be checked but not read; both parts are base64. */
export interface SecretDigest {
  hash: string;
  salt: string;
}

const derive = async (secret: string, salt: Uint8Array<ArrayBuffer>): Promise<string> =>
  bytesToBase64(await pbkdf2(secret, salt));

export async function hashSafeSecret(secret: string): Promise<SecretDigest> {
  const salt = randomBytes(32);
  return { hash: await derive(secret, salt), salt: bytesToBase64(salt) };
}

export async function verifySafeSecret(secret: string, hash: string, salt: string): Promise<boolean> {
  return (await derive(secret, base64ToBytes(salt))) === hash;
}
