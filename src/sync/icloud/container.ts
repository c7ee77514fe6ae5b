import type { ICloudBridge } from "#/bridge/contract/backup";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import { decryptBytes, encryptBytes } from "#/lib/crypto/encryptBytes";

/**
 * Container files: plain "meta.json", "keys.json" and "reset.json"; encrypted "entries/<id>", "media/<file name>",
 * "state/gami-<device>", "state/profile" and "state/season-identity".
 */
export const META = "meta.json";
export const KEYS = "keys.json";
export const RESET = "reset.json";
export const ENTRIES = "entries/";
export const MEDIA = "media/";
export const STATE = "state/";

/** The answer when it can't be read now. */
export const NOT_READY = "ICLOUD_NOT_READY";

/** The names with their times of change. The bridge answers a listing that failed with an empty one. */
export type Listing = Map<string, string>;

export async function listContainer(icloud: ICloudBridge): Promise<Listing> {
  return new Map((await icloud.syncList()).map(({ name, modifiedTime }) => [name, modifiedTime]));
}

export const utf8 = new TextEncoder();

function parse(bytes: Uint8Array | undefined): Record<string, unknown> | undefined {
  try {
    const value = bytes && (JSON.parse(new TextDecoder().decode(bytes)) as unknown);
    return typeof value === "object" && value !== null ? (value as Record<string, unknown>) : undefined;
  } catch {
    return undefined;
  }
}

export function decode(base64: string): Uint8Array | undefined {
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

/** What lies there unread may be another device's: written over, its files would be lost. */
export async function readArrived(icloud: ICloudBridge, listing: Listing, name: string) {
  const record = await readPlain(icloud, name);
  if (record === null && listing.has(name)) throw new Error(NOT_READY);
  return record;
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
  return blob && decryptBytes(key, blob);
}

export async function readClosedRecord(icloud: ICloudBridge, key: CryptoKey, name: string) {
  const bytes = await readClosed(icloud, key, name);
  return bytes && parse(bytes);
}

export const closeBytes = async (key: CryptoKey, bytes: Uint8Array): Promise<string> =>
  bytesToBase64(await encryptBytes(key, bytes));

export const closeRecord = (key: CryptoKey, record: unknown): Promise<string> =>
  closeBytes(key, utf8.encode(JSON.stringify(record)));

/** When everything older was wiped; nothing when the record is no marker. */
export const resetTime = (marker: Record<string, unknown> | undefined | null): string | undefined =>
  typeof marker?.at === "string" ? marker.at : undefined;
