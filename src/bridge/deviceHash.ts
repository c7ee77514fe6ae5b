import { bytesToHex } from "#/lib/bytes";
import { randomBytes } from "#/lib/crypto/random";
import { readStoredText, writeStoredText } from "#/lib/storage";

const DEVICE_HASH_KEY = "quillaby_device_hash";

/** Names this installation to the online service; made on first use, gone when the storage is cleared. */
export function getOrCreateDeviceHash(): string {
  const known = readStoredText(DEVICE_HASH_KEY);
  if (known) return known;
  const made = bytesToHex(randomBytes(32));
  writeStoredText(DEVICE_HASH_KEY, made);
  return made;
}

export function mobilePlatformName(): "iOS" | "Android" | "Mobile" {
  if (/iphone|ipad|ipod/i.test(navigator.userAgent)) return "iOS";
  return /android/i.test(navigator.userAgent) ? "Android" : "Mobile";
}
