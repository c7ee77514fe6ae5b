import type { EntryMediaItem, JournalEntry } from "#/journal/entry";
import { base64ToBytes } from "#/lib/bytes";
import type { ICloudBridge } from "#/bridge/contract/backup";
import type { FilesBridge } from "#/bridge/contract/journal";
import { type Listing, MEDIA, readClosed } from "./container";
import { type Cycle, writeClosed } from "./cycle";
import type { SyncDevice } from "./device";
import {
  countAttempt,
  missingNames,
  noteMissing,
  noteSending,
  sendingNames,
  strikeMissing,
  strikeSending,
} from "./missingMedia";
import { CycleEnded } from "./turn";

/** The file's name, on every device the same; its folder may differ. Empty when it has none. */
export const mediaName = ({ path, name }: Partial<EntryMediaItem>): string =>
  (path || name || "").split(/[\\/]/).at(-1) ?? "";

const clips = new WeakMap<JournalEntry, EntryMediaItem[]>();

/** The recordings that play in an entry's text: they stay there when they are no longer attached. */
function clipsOf(entry: JournalEntry): EntryMediaItem[] {
  let found = clips.get(entry);
  if (!found) {
    const paths = (entry.content ?? "").matchAll(/ data-audio-src="(?!blob:|data:)([^"]+)"/g);
    found = Array.from(paths, ([, path = ""]) => ({
      type: "audio",
      path: path.replaceAll("&amp;", "&"),
      name: "",
      mime: "",
    }));
    // Records are never changed in place: a long text is looked through once.
    clips.set(entry, found);
  }
  return found;
}

const mediaOf = (entry: JournalEntry) => [...(entry.media ?? []), ...clipsOf(entry)];

/** Base64 of a file on this device. */
async function readHere(files: FilesBridge | undefined, path: string): Promise<string | undefined> {
  try {
    return (await files?.read(path)) || undefined;
  } catch {
    return undefined;
  }
}

/**
 * Sends what the container lacks. An entry that is due also tells what this device lacks: one that was
 * restored from the trash names photos that never came in.
 */
export async function pushEntryMedia(cycle: Cycle, entry: JournalEntry, isDue: boolean): Promise<void> {
  const { device, files, force, here, listing, sent } = cycle;
  const media = mediaOf(entry);
  if (media.length === 0) return;
  // Without a listing nobody knows what is there. The next cycle looks again.
  const isListed = listing.size > 0;
  const unfinished = sendingNames(device);
  for (const item of media) {
    const name = mediaName(item);
    if (!name || sent.has(name)) continue;
    const isWanted = isListed && (force || !listing.has(MEDIA + name) || unfinished.has(name));
    if (!isWanted && (!isDue || here.has(name))) continue;
    const base64 = await readHere(files, item.path);
    if (base64 === undefined) {
      if (isDue) noteMissing(device, name);
      continue;
    }
    here.add(name);
    if (!isWanted) continue;
    try {
      noteSending(device, name);
      if (!(await writeClosed(cycle, MEDIA + name, base64ToBytes(base64)))) continue;
      strikeSending(device, name);
      sent.add(name);
      if (!listing.has(MEDIA + name)) listing.set(MEDIA + name, "");
    } catch (error) {
      if (error instanceof CycleEnded) throw error;
      console.warn("[ICloudSync] media push failed:", name, error);
    }
  }
}

/** Equal copies say nothing about their photos: what isn't here is looked for. */
export async function noteMissingMedia({ device, files, here }: Cycle, entry: JournalEntry): Promise<void> {
  for (const item of mediaOf(entry)) {
    const name = mediaName(item);
    if (!name || here.has(name)) continue;
    if ((await readHere(files, item.path)) === undefined) noteMissing(device, name);
    else here.add(name);
  }
}

/** Brings in the photos and recordings of an entry that came in; answers its media list for this device. */
export async function restoreEntryMedia(cycle: Cycle, entry: JournalEntry): Promise<JournalEntry["media"]> {
  for (const clip of clipsOf(entry)) await restoreItem(cycle, clip, mediaName(clip));
  const { media } = entry;
  if (!media?.length) return media;
  const restored: EntryMediaItem[] = [];
  for (const item of media) {
    const name = mediaName(item);
    if (name) restored.push(await restoreItem(cycle, item, name));
  }
  return restored;
}

async function restoreItem(cycle: Cycle, item: EntryMediaItem, name: string): Promise<EntryMediaItem> {
  const { device, files, icloud, key, listing, turn } = cycle;
  for (const path of new Set([item.path, MEDIA + name])) {
    if (!path || (await readHere(files, path)) === undefined) continue;
    strikeMissing(device, name);
    return { ...item, path };
  }
  try {
    const bytes = listing.has(MEDIA + name) && (await readClosed(icloud, key, MEDIA + name));
    if (bytes && files) {
      turn.goOn();
      const path = await saveAs(files, name, bytes, item.mime);
      strikeMissing(device, name);
      return { ...item, path: path || item.path };
    }
  } catch (error) {
    if (error instanceof CycleEnded) throw error;
    console.warn("[ICloudSync] media restore failed:", name, error);
  }
  noteMissing(device, name);
  return item;
}

/** Under its own name, or the next device would get the photo a second time. Some hosts choose one themselves. */
async function saveAs(files: FilesBridge, name: string, bytes: Uint8Array, mime = ""): Promise<string> {
  const save = files.saveExact ?? files.save;
  return (await save(name, bytes, mime || "application/octet-stream"))?.path;
}

/** "media:<path>" follows its photo to the path that it has here. */
export function remapCoverImage(
  coverImage: JournalEntry["coverImage"],
  pulled: JournalEntry["media"],
  restored: JournalEntry["media"],
): string | null {
  const path = coverImage?.startsWith("media:") ? coverImage.slice("media:".length) : undefined;
  const item = path !== undefined && pulled?.find((medium) => medium.path === path);
  if (!item) return coverImage ?? null;
  const here = restored?.find((medium) => mediaName(medium) === mediaName(item));
  return here?.path ? `media:${here.path}` : (coverImage ?? null);
}

interface FetchRoad {
  icloud: ICloudBridge | undefined;
  files: FilesBridge | undefined;
  key: CryptoKey;
}

/** Fetches one file under its exact name. */
export async function fetchSyncedMediaFile(
  { icloud, files, key }: FetchRoad,
  name: string,
): Promise<boolean> {
  if (!icloud || !files?.saveExact) return false;
  try {
    const bytes = await readClosed(icloud, key, MEDIA + name);
    if (!bytes) return false;
    await files.saveExact(name, bytes, "application/octet-stream");
    return true;
  } catch (error) {
    console.warn("[ICloudSync] media recovery fetch failed:", name, error);
    return false;
  }
}

/** Tries again what didn't arrive; answers whether something did. */
export async function retryMissingMedia(cycle: Cycle, listing: Listing): Promise<boolean> {
  const { device, turn } = cycle;
  let recovered = false;
  for (const name of missingNames(device)) {
    if (!listing.has(MEDIA + name)) continue;
    turn.goOn();
    if (await fetchSyncedMediaFile(cycle, name)) {
      strikeMissing(device, name);
      recovered = true;
    } else countAttempt(device, name);
  }
  return recovered;
}

/** On demand, beside any cycle. */
export async function fetchMedia(device: SyncDevice, key: CryptoKey, name: string): Promise<boolean> {
  const { icloud, files } = device.bridge();
  if (!(await fetchSyncedMediaFile({ icloud, files, key }, name))) return false;
  strikeMissing(device, name);
  return true;
}
