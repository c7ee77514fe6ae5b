import type { ICloudBridge } from "#/bridge/contract/backup";
import {
  closeBytes,
  decode,
  ENTRIES,
  type Listing,
  META,
  readClosed,
  readPlain,
  STATE,
  utf8,
  writePlain,
} from "./container";
import { decryptSyncBlob, importSyncKey } from "./envelope";

/**
 * Which passwords open the container. Its key comes from the one with which sync was set up. Each later password
 * of the journal closes that key, and "meta.json" holds it so: the new password joins, and the first one still does.
 */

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

/** The container's key, and how the journal's password closes it where it isn't the first one. */
export interface ContainerKey {
  bytes: Uint8Array;
  key: CryptoKey;
  closed?: string;
}

type Meta = Record<string, unknown> | undefined | null;

const closedKeys = (meta: Meta): unknown[] => (Array.isArray(meta?.keys) ? (meta.keys as unknown[]) : []);

/** The container's key, if it was once closed with this one. */
export async function openClosedKey(key: CryptoKey, meta: Meta): Promise<ContainerKey | undefined> {
  for (const closed of closedKeys(meta)) {
    const blob = typeof closed === "string" ? decode(closed) : undefined;
    const bytes = blob && (await decryptSyncBlob(key, blob));
    const inner = bytes?.length === 32 ? await importSyncKey(bytes) : undefined;
    if (bytes && inner && (await fitsMeta(inner, meta)))
      return { bytes, key: inner, closed: closed as string };
  }
  return undefined;
}

/**
 * Another device may have written over what this one has added: each looks in every cycle. A check file that
 * was lost or only half written comes back with it, where the container's texts are this key's.
 */
export async function shareClosedKey(
  { icloud, key, listing }: { icloud: ICloudBridge; key: CryptoKey; listing: Listing },
  closed: string,
  mayWrite: () => void,
): Promise<void> {
  const meta = await readPlain(icloud, META);
  if (closedKeys(meta).includes(closed) || (meta === null && listing.has(META))) return;
  const isChecked = await fitsMeta(key, meta);
  if (!(isChecked ?? (await opensTexts(icloud, key, listing)))) return;
  const check = isChecked ? meta : await makeMeta(key);
  mayWrite();
  await writePlain(icloud, META, { ...check, keys: [...closedKeys(meta), closed] });
}
