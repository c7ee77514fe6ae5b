import type { EncryptedBlob, SafeNote } from "#/bridge/contract/safe";

export type CipherMethod = "aes-256" | "aes-128" | "chacha20";
export const DEFAULT_CIPHER: CipherMethod = "aes-256";

export type AttachmentType = "image" | "video" | "audio" | "document";

/** An attachment as a note keeps it: the base64 text of its bytes, encrypted, in the note or in a file. */
export interface SafeAttachment {
  name: string;
  type: AttachmentType;
  size: number;
  encryptedData?: string;
  /** In place of `encryptedData`: the file that holds it. */
  encryptedFilePath?: string;
  iv: string;
  salt: string;
  tag: string;
  encryptionMethod?: string;
}

/** An attachment chosen or imported in this edit. It is read only when the save comes to it. */
export interface NewAttachment {
  name: string;
  type: AttachmentType;
  size: number;
  /** The bytes as base64. An empty text leaves the attachment out. */
  read(): Promise<string>;
  /** Asked for in place of the note's own cipher. */
  encryptionMethod?: CipherMethod;
}

const isAttachment = (value: unknown): value is SafeAttachment =>
  typeof value === "object" && value !== null && typeof (value as SafeAttachment).name === "string";

/** The note's attachments; nothing when there is a list that can't be read, which must stay as it is. */
export function readAttachments(note: SafeNote): SafeAttachment[] | undefined {
  if (!note.attachments) return [];
  try {
    const list: unknown = JSON.parse(note.attachments);
    return Array.isArray(list) && list.every(isAttachment) ? list : undefined;
  } catch {
    return undefined;
  }
}

export const textBlob = (note: SafeNote): EncryptedBlob => ({
  ciphertext: note.content,
  iv: note.iv,
  salt: note.salt,
  tag: note.tag,
  encryptionMethod: note.encryptionMethod || DEFAULT_CIPHER,
});

/** The note's own password, encrypted; nothing when it has none or a part is missing. */
export function notePasswordBlob(note: SafeNote): EncryptedBlob | undefined {
  const { notePasswordCiphertext, notePasswordIv, notePasswordSalt, notePasswordTag } = note;
  if (!note.hasNotePassword) return undefined;
  if (!notePasswordCiphertext || !notePasswordIv || !notePasswordSalt || !notePasswordTag) return undefined;
  return {
    ciphertext: notePasswordCiphertext,
    iv: notePasswordIv,
    salt: notePasswordSalt,
    tag: notePasswordTag,
    encryptionMethod: DEFAULT_CIPHER,
  };
}

/** How many bytes a base64 text stands for, near enough for a progress bar. */
export const byteEstimate = (base64: string): number => Math.ceil((base64.length * 3) / 4);
