import { base64ToBytes, bytesToBase64 } from "../bytes";
import { randomBytes } from "./random";

/** A secret that can be checked but not read; both parts are base64. */
export interface SecretDigest {
  hash: string;
  salt: string;
}

const ITERATIONS = 100_000;

async function derive(secret: string, salt: Uint8Array<ArrayBuffer>): Promise<string> {
  const key = await crypto.subtle.importKey("raw", new TextEncoder().encode(secret), "PBKDF2", false, [
    "deriveBits",
  ]);
  const bits = await crypto.subtle.deriveBits(
    { name: "PBKDF2", hash: "SHA-256", iterations: ITERATIONS, salt },
    key,
    256,
  );
  return bytesToBase64(new Uint8Array(bits));
}

export async function hashSafeSecret(secret: string): Promise<SecretDigest> {
  const salt = randomBytes(32);
  return { hash: await derive(secret, salt), salt: bytesToBase64(salt) };
}

export async function verifySafeSecret(secret: string, hash: string, salt: string): Promise<boolean> {
  return (await derive(secret, base64ToBytes(salt))) === hash;
}
