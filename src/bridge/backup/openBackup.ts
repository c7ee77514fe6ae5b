import type { JournalEntry } from "#/journal/entry";
import { base64ToBytes } from "#/lib/bytes";
import type { BackupMetadata, StoredTexts } from "../contract/backup";
import { openPieceCipher, TAG_LENGTH, type PieceCipher } from "./cipher";
import { DESKTOP_BACKUP } from "./desktopBackup";
import { createJsonOutline, type ByteRange } from "./jsonOutline";
import { decodeLegacyBackup } from "./legacyBackup";
import { IV_LENGTH, PHONE_MAGIC, PIECE, SALT_LENGTH } from "./phoneFormat";

const DESKTOP_MAGIC = "QUILLABY_BACKUP_V1";
const HEAD_LENGTH = PHONE_MAGIC.length + SALT_LENGTH + IV_LENGTH;

export const INVALID_PASSWORD = "Invalid password";
export const INVALID_FORMAT = "Invalid backup file format";

export interface BackupMedium {
  name: string;
  /** Nothing when the backup holds no readable bytes for it. */
  read: () => Promise<Uint8Array | undefined>;
}

/** A backup whose password fits and whose content makes a journal. Photos stay in the file until asked for. */
export interface OpenedBackup {
  metadata: BackupMetadata;
  entries: JournalEntry[];
  localStorage: StoredTexts;
  media: BackupMedium[];
}

type Opened = OpenedBackup | { error: string };

export async function openBackup(file: Blob, password: string): Promise<Opened> {
  const head = new Uint8Array(await file.slice(0, 1024).arrayBuffer());
  const beginning = String.fromCharCode(...head);
  // How a desktop lays its backups out isn't known here.
  if (beginning.startsWith(DESKTOP_MAGIC)) return { error: DESKTOP_BACKUP };
  if (beginning.startsWith(PHONE_MAGIC)) return openPhoneBackup(file, password);
  // The older format is plain base64: anything else may be a film, and isn't read whole.
  if (!/^[A-Za-z0-9+/=\s]*$/.test(beginning)) return { error: INVALID_FORMAT };
  const legacy = await decodeLegacyBackup(new Uint8Array(await file.arrayBuffer()), password);
  if ("error" in legacy) return legacy;
  return { metadata: legacy.metadata, entries: legacy.payload.entries, localStorage: {}, media: [] };
}

async function openPhoneBackup(file: Blob, password: string): Promise<Opened> {
  const bytesAt = async (start: number, end: number) =>
    new Uint8Array(await file.slice(start, end).arrayBuffer());
  const length = file.size - HEAD_LENGTH - TAG_LENGTH;
  if (length <= 0) return { error: INVALID_PASSWORD };

  const salt = await bytesAt(PHONE_MAGIC.length, PHONE_MAGIC.length + SALT_LENGTH);
  const iv = await bytesAt(PHONE_MAGIC.length + SALT_LENGTH, HEAD_LENGTH);
  const cipher = await openPieceCipher(password, salt, iv);
  /** Positions count from the start of the content. */
  const ciphertext = (start: number, end: number) =>
    bytesAt(HEAD_LENGTH + start, HEAD_LENGTH + Math.min(end, length));

  const [first] = await cipher.apply(await ciphertext(0, 1), 0);
  // Most wrong passwords show here, without reading a file of a gigabyte.
  if (first !== "{".charCodeAt(0)) return { error: INVALID_PASSWORD };
  const tag = await bytesAt(file.size - TAG_LENGTH, file.size);
  if (!(await isGenuine(cipher, ciphertext, length, tag))) return { error: INVALID_PASSWORD };

  const decrypt = async ({ start, end }: ByteRange) => {
    const block = start - (start % 16);
    return (await cipher.apply(await ciphertext(block, end), block)).subarray(start - block);
  };
  const outline = createJsonOutline();
  for (let at = 0; at < length; at += PIECE) outline.add(await decrypt({ start: at, end: at + PIECE }));

  const parse = async (range: ByteRange): Promise<unknown> =>
    JSON.parse(new TextDecoder().decode(await decrypt(range)));
  try {
    return await readPayload(outline.members, parse);
  } catch (error) {
    if (error instanceof SyntaxError) return { error: INVALID_FORMAT };
    throw error;
  }
}

async function isGenuine(
  cipher: PieceCipher,
  ciphertext: (start: number, end: number) => Promise<Uint8Array>,
  length: number,
  expected: Uint8Array,
): Promise<boolean> {
  const tag = cipher.startTag();
  for (let at = 0; at < length; at += PIECE) tag.add(await ciphertext(at, at + PIECE));
  return tag.finish().every((byte, i) => byte === expected[i]);
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

async function readPayload(
  members: ReturnType<typeof createJsonOutline>["members"],
  parse: (range: ByteRange) => Promise<unknown>,
): Promise<Opened> {
  const payload = new Map<unknown, unknown>();
  const media = new Map<string, ByteRange>();
  for (const { key, value, members: inner } of members) {
    const name = await parse(key);
    if (name !== "media") {
      payload.set(name, await parse(value));
      continue;
    }
    for (const medium of inner) media.set(String(await parse(medium.key)), medium.value);
    // Without members it is small, whatever it is.
    payload.set(name, inner.length > 0 ? {} : await parse(value));
  }

  const entries = payload.get("entries");
  const storedTexts = payload.get("localStorage");
  if (!Array.isArray(entries) || !isRecord(storedTexts) || !isRecord(payload.get("media"))) {
    return { error: INVALID_FORMAT };
  }
  return {
    metadata: {
      version: 2,
      appVersion: payload.get("appVersion") as string,
      createdAt: payload.get("createdAt") as string,
      entryCount: entries.length,
      mediaCount: media.size,
    },
    entries: entries.filter(isRecord) as unknown as JournalEntry[],
    localStorage: Object.fromEntries(
      Object.entries(storedTexts).filter((pair): pair is [string, string] => typeof pair[1] === "string"),
    ),
    media: Array.from(media, ([name, range]) => ({
      name,
      read: async () => {
        const base64 = await parse(range);
        try {
          return base64ToBytes(String(base64));
        } catch {
          return undefined;
        }
      },
    })),
  };
}
