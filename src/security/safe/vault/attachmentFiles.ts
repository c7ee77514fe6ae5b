import { api } from "#/bridge/api";
import type { EncryptedBlob, SafeNote } from "#/bridge/contract/safe";
import type { SafeAttachment } from "./records";

/** Above this much in one note, each attachment gets a file of its own. */
export const INLINE_LIMIT = 1024 * 1024;

export const canWriteFiles = (): boolean => typeof api().safe.writeAttachmentFile === "function";

export const pathsOf = (attachments: readonly SafeAttachment[]): string[] =>
  attachments.flatMap(({ encryptedFilePath }) => encryptedFilePath ?? []);

/** A list that can't be parsed still names its files, so the text itself is searched. */
const names = (notes: readonly SafeNote[], path: string) => {
  const written = JSON.stringify(path);
  return notes.some(({ attachments }) => attachments?.includes(written));
};

/** A file is written before its note, and deleted after it: in between no note may name it. */
const doubtful = new Set<string>();

export const doubtFiles = (paths: readonly string[]): void => paths.forEach((path) => doubtful.add(path));

/** Deletes the doubtful files that no note names. Runs in turn with the saves, and never fails. */
export async function sweepFiles(): Promise<void> {
  if (doubtful.size === 0) return;
  try {
    const notes = await api().safe.getAllNotes();
    for (const path of doubtful) {
      if (!names(notes, path)) await api().safe.deleteAttachmentFile(path);
      doubtful.delete(path);
    }
  } catch (error) {
    console.error("The Safe's left-over files stay for now:", error);
  }
}

/** The same for files that a page has left which died. */
export async function sweepOldFiles(): Promise<void> {
  try {
    await api().safe.cleanupOrphanedAttachments();
  } catch (error) {
    console.error("The Safe's old files stay for now:", error);
  }
}

/** What the note's list says of an encrypted attachment. */
export async function storeAttachment(
  { name, type, size }: Pick<SafeAttachment, "name" | "type" | "size">,
  blob: EncryptedBlob,
  inFile: boolean,
): Promise<SafeAttachment> {
  const { ciphertext, iv, salt, tag, encryptionMethod } = blob;
  if (!inFile) return { name, type, size, encryptedData: ciphertext, iv, salt, tag, encryptionMethod };
  const encryptedFilePath = await api().safe.writeAttachmentFile(ciphertext, name);
  doubtFiles([encryptedFilePath]);
  return { name, type, size, encryptedFilePath, iv, salt, tag, encryptionMethod };
}

/** The encrypted attachment, from the note or from its file. */
export async function attachmentBlob(attachment: SafeAttachment): Promise<EncryptedBlob> {
  const { encryptedData, encryptedFilePath, iv, salt, tag, encryptionMethod = "aes-256" } = attachment;
  const ciphertext = encryptedData || (await api().safe.readAttachmentFile(encryptedFilePath ?? ""));
  return { ciphertext, iv, salt, tag, encryptionMethod };
}
