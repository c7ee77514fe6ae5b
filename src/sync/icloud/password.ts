import type { ICloudBridge } from "#/bridge/contract/backup";
import { decryptBytes } from "#/lib/crypto/encryptBytes";
import {
  closeBytes,
  decode,
  ENTRIES,
  KEYS,
  type Listing,
  META,
  readArrived,
  readClosed,
  STATE,
  utf8,
  writePlain,
} from "./container";
import type { Cycle } from "./cycle";
import { openSyncKey, type SyncKey } from "./envelope";
import type { SyncKeys } from "./records";

/**
 * Which passwords open the container. Its key comes from the one with which sync was set up. Each later password
 * of the journal closes that key, and "meta.json" holds it so: the new password joins, and the first one still does.
 */

/** "meta.json", as `readPlain` answers it. */
export type Meta = Record<string, unknown> | undefined | null;

export interface MetaFiles {
  meta: Meta;
  /** Both files say the same. */
  isCopied: boolean;
}

const closedKeys = (meta: Meta): unknown[] => (Array.isArray(meta?.keys) ? (meta.keys as unknown[]) : []);

/**
 * Who switches sync on before the folder has arrived here writes a new "meta.json" over the one of the others, and the
 * keys in that may be nowhere else. So "keys.json" has a copy, and that counts.
 */
export async function readMeta(icloud: ICloudBridge, listing: Listing): Promise<MetaFiles> {
  const copy = listing.has(KEYS) ? await readArrived(icloud, listing, KEYS) : undefined;
  const meta = await readArrived(icloud, listing, META);
  if (typeof copy?.check !== "string") return { meta, isCopied: false };
  const isSame = copy.check === meta?.check;
  const keys = new Set([...closedKeys(copy), ...(isSame ? closedKeys(meta) : [])]);
  const isCopied = isSame && [meta, copy].every((file) => closedKeys(file).length === keys.size);
  return { meta: { ...copy, keys: [...keys] }, isCopied };
}

/** What only the right key turns into this text tells whether a password fits. It must never change. */
const CHECK_TEXT = "quillaby-sync-check";

export const makeMeta = async (key: CryptoKey) => ({
  v: 2,
  kdf: "PBKDF2-SHA256",
  iterations: 100_000,
  check: await closeBytes(key, utf8.encode(CHECK_TEXT)),
});

/** Nothing when the record is no check file. */
export async function fitsMeta(key: CryptoKey, meta: Meta): Promise<boolean | undefined> {
  if (meta?.v !== 2 || typeof meta.check !== "string" || meta.check === "") return undefined;
  const blob = decode(meta.check);
  const text = blob && (await decryptBytes(key, blob));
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

/** The container's key for whoever has this one from a password: the same, or one that was closed with it. */
export async function openContainerKey(own: SyncKey, meta: Meta): Promise<SyncKey | undefined> {
  if (await fitsMeta(own.key, meta)) return own;
  for (const closed of closedKeys(meta)) {
    const blob = typeof closed === "string" ? decode(closed) : undefined;
    const bytes = blob && (await decryptBytes(own.key, blob));
    const opened = bytes?.length === own.bytes.length ? await openSyncKey(bytes) : undefined;
    if (opened && (await fitsMeta(opened.key, meta))) return opened;
  }
  return undefined;
}

/**
 * Lets the journal's password join. Another device may have written over what this one has added, so each looks
 * in every cycle. A check file that was lost or only half written comes back with it, where the container's texts
 * are this key's.
 */
export async function shareContainerKey(
  { icloud, listing, turn }: Pick<Cycle, "icloud" | "listing" | "turn">,
  { container, own }: SyncKeys,
  { meta, isCopied }: MetaFiles,
): Promise<void> {
  if (!own) return;
  const isKnown = await openContainerKey(own, meta);
  if (isKnown && isCopied) return;
  const isChecked = await fitsMeta(container.key, meta);
  if (!(isChecked ?? (await opensTexts(icloud, container.key, listing)))) return;
  const check = isChecked ? meta : await makeMeta(container.key);
  const added = isKnown ? [] : [await closeBytes(own.key, container.bytes)];
  for (const name of [META, KEYS]) {
    turn.goOn();
    await writePlain(icloud, name, { ...check, keys: [...closedKeys(meta), ...added] });
  }
}
