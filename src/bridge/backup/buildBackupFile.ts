import { concatBytes } from "#/lib/bytes";
import { dataFiles } from "#/platform/files";
import type { BackupMetadata, StoredTexts } from "../contract/backup";
import { getLoadedEntries } from "../entries";
import { inEvenPieces, openPieceCipher } from "./cipher";
import { writePayload } from "./payload";

export const PHONE_MAGIC = "QUILLABY_MWEB_V1";
export const SALT_LENGTH = 16;
export const IV_LENGTH = 12;
export const PIECE = 4 * 1024 * 1024;

export type ReportProgress = (phase: string, percent: number) => void;

/** A backup on its way to a cloud is one text, several times as large as its photos. */
const CLOUD_LIMIT_MB = 150;

/** Writes the whole journal as an encrypted backup, piece by piece. */
export async function writeBackupFile(
  password: string,
  extra: StoredTexts,
  report: ReportProgress,
  write: (piece: Uint8Array<ArrayBuffer>) => Promise<void> | void,
  sizeLimit = Infinity,
): Promise<BackupMetadata> {
  report("collecting", 0);
  const entries = await getLoadedEntries();
  const mediaNames = await dataFiles.list("media");
  const expectedSize = await sizeInBackup(mediaNames);
  if (expectedSize > sizeLimit) throw new Error(tooLarge(expectedSize, sizeLimit));
  const payload = writePayload(dataFiles, entries, mediaNames, extra);
  report("collecting", 100);

  report("encrypting", 0);
  const salt = crypto.getRandomValues(new Uint8Array(SALT_LENGTH));
  const iv = crypto.getRandomValues(new Uint8Array(IV_LENGTH));
  const cipher = await openPieceCipher(password, salt, iv);
  const tag = cipher.startTag();
  await write(concatBytes(new TextEncoder().encode(PHONE_MAGIC), salt, iv));
  let position = 0;
  for await (const piece of inEvenPieces(payload.pieces, PIECE)) {
    const encrypted = await cipher.apply(piece, position);
    position += piece.length;
    tag.add(encrypted);
    await write(encrypted);
    if (piece.length === PIECE)
      report("encrypting", Math.min(99, Math.round((position / expectedSize) * 100)));
  }
  await write(concatBytes(tag.finish()));
  report("encrypting", 100);
  return payload.metadata;
}

/** Nearly all of a large backup are its photos and recordings, as base64. */
async function sizeInBackup(mediaNames: string[]): Promise<number> {
  const sizes = await Promise.all(mediaNames.map((name) => dataFiles.size(`media/${name}`)));
  return sizes.reduce<number>((total, size) => total + (size ?? 0), 0) * (4 / 3);
}

const inMB = (bytes: number) => `${Math.ceil(bytes / 1_000_000)} MB`;
const tooLarge = (size: number, limit: number) =>
  `This backup is too large for the cloud: ${inMB(size)}, at most ${inMB(limit)}`;

/** The whole backup in memory, for a cloud. Throws before anything is read when it is too large for that. */
export async function buildBackupFile(
  password: string,
  extra: StoredTexts,
  report: ReportProgress,
): Promise<{ bytes: Uint8Array<ArrayBuffer>; metadata: BackupMetadata }> {
  const pieces: Uint8Array[] = [];
  const keep = (piece: Uint8Array) => void pieces.push(piece);
  const metadata = await writeBackupFile(password, extra, report, keep, CLOUD_LIMIT_MB * 1_000_000);
  return { bytes: concatBytes(...pieces), metadata };
}
