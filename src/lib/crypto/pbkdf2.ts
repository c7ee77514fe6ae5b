/** 256 bits from a password: PBKDF2 with HMAC-SHA-256, slow enough to make guessing dear. */
export async function pbkdf2(password: string, salt: Uint8Array<ArrayBuffer>): Promise<Uint8Array> {
  const key = await crypto.subtle.importKey("raw", new TextEncoder().encode(password), "PBKDF2", false, [
    "deriveBits",
  ]);
  const way = { name: "PBKDF2", hash: "SHA-256", iterations: 100_000, salt };
  return new Uint8Array(await crypto.subtle.deriveBits(way, key, 256));
}
