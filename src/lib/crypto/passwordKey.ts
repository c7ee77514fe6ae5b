const ITERATIONS = 100_000;

/** An AES key of 256 bits from a password exactly as typed. */
export async function derivePasswordKey(
  password: string,
  salt: Uint8Array<ArrayBuffer>,
  cipher: "AES-GCM" | "AES-CTR" = "AES-GCM",
): Promise<CryptoKey> {
  const material = await crypto.subtle.importKey("raw", new TextEncoder().encode(password), "PBKDF2", false, [
    "deriveKey",
  ]);
  return crypto.subtle.deriveKey(
    { name: "PBKDF2", hash: "SHA-256", iterations: ITERATIONS, salt },
    material,
    { name: cipher, length: 256 },
    false,
    ["encrypt", "decrypt"],
  );
}
