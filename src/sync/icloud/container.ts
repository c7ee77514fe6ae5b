import type { ICloudBridge } from "#/bridge/contract/backup";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import { decryptSyncBlob, encryptSyncBlob } from "./envelope";

/**
 * Container files: plain "meta.json" and "reset.json"; encrypted "entries/<id>", "media/<file name>",
 * "state/gami-<device>", "state/profile" and "state/season-identity".
 */
export const META = "meta.json";
export const RESET = "reset.json";
export const ENTRIES = "entries/";
export const MEDIA = "media/";
export const STATE = "state/";

/** The names with their times of change. The bridge answers a listing that failed with an empty one. */
export type Listing = Map<string, string>;

export async function listContainer(icloud: ICloudBridge): Promise<Listing> {
  return new Map((await icloud.syncList()).map(({ name, modifiedTime }) => [name, modifiedTime]));
}

const utf8 = new TextEncoder();

function parse(bytes: Uint8Array | undefined): Record<string, unknown> | undefined {
  try {
    const value = bytes && (JSON.parse(new TextDecoder().decode(bytes)) as unknown);
    return typeof value === "object" && value !== null ? (value as Record<string, unknown>) : undefined;
  } catch {
    return undefined;
  }
}

function decode(base64: string): Uint8Array | undefined {
  try {
    return base64ToBytes(base64);
  } catch {
    return undefined;
  }
}

/** Null when nothing can be read; `undefined` when what was read is no record. */
export async function readPlain(
  icloud: ICloudBridge,
  name: string,
): Promise<Record<string, unknown> | undefined | null> {
  const base64 = await icloud.syncRead(name);
  return base64 === null ? null : parse(decode(base64));
}

export const writePlain = (icloud: ICloudBridge, name: string, record: unknown): Promise<boolean> =>
  icloud.syncWrite(name, bytesToBase64(utf8.encode(JSON.stringify(record))));

/** Null when nothing can be read; `undefined` when the key doesn't open it. */
export async function readClosed(
  icloud: ICloudBridge,
  key: CryptoKey,
  name: string,
): Promise<Uint8Array | undefined | null> {
  const base64 = await icloud.syncRead(name);
  if (base64 === null) return null;
  const blob = decode(base64);
  return blob && decryptSyncBlob(key, blob);
}

export async function readClosedRecord(icloud: ICloudBridge, key: CryptoKey, name: string) {
  const bytes = await readClosed(icloud, key, name);
  return bytes && parse(bytes);
}

export const closeBytes = async (key: CryptoKey, bytes: Uint8Array): Promise<string> =>
  bytesToBase64(await encryptSyncBlob(key, bytes));

export const closeRecord = (key: CryptoKey, record: unknown): Promise<string> =>
  closeBytes(key, utf8.encode(JSON.stringify(record)));

/** What only the right key turns into this text tells whether a password fits. It must never change. */
const CHECK_TEXT = "quillaby-sync-check";

export const makeMeta = async (key: CryptoKey) => ({
  v: 2,
  kdf: "PBKDF2-SHA256",
  iterations: 100_000,
  check: await closeBytes(key, utf8.encode(CHECK_TEXT)),
});

/** Nothing when the record is no check file. */
export async function fitsMeta(
  key: CryptoKey,
  meta: Record<string, unknown> | undefined | null,
): Promise<boolean | undefined> {
  if (meta?.v !== 2 || typeof meta.check !== "string" || meta.check === "") return undefined;
  const blob = decode(meta.check);
  const text = blob && (await decryptSyncBlob(key, blob));
  return text !== undefined && new TextDecoder().decode(text) === CHECK_TEXT;
}

/**
 * Whether the key is the container's, as its texts tell where the check file is missing or was only half
 * written. Null when they can't be read now; nothing when there are none. A page that died may have left one
 * in half, so a single one that doesn't open says nothing.
 */
export async function opensTexts(
  icloud: ICloudBridge,
  key: CryptoKey,
  listing: Listing,
): Promise<boolean | undefined | null> {
  let closed = 0;
  let isUnread = false;
  for (const name of listing.keys()) {
    if (!name.startsWith(ENTRIES) && !name.startsWith(STATE)) continue;
    const text = await readClosed(icloud, key, name);
    if (text) return true;
    if (text === null) isUnread = true;
    else closed++;
  }
  if (isUnread) return null;
  return closed > 1 ? false : undefined;
}

/** When everything older was wiped; nothing when the record is no marker. */
export const resetTime = (marker: Record<string, unknown> | undefined | null): string | undefined =>
  typeof marker?.at === "string" ? marker.at : undefined;
