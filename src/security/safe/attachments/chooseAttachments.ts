import { blobToBase64 } from "#/lib/bytes";
import { chooseFiles } from "#/platform/chooseFile";
import type { AttachmentType } from "../vault/records";
import type { ShownAttachment } from "./shown";

const ACCEPTED = "image/*,.txt,.pdf,.doc,.docx,.zip,video/*,audio/*";

/** Encrypted, a larger file would be longer than any text that a browser can hold. */
export const LARGEST_FILE = 300_000_000;

export interface ChosenFiles {
  attachments: ShownAttachment[];
  /** Exported chats, of which the user chooses the parts. */
  archives: File[];
  /** The names of files that no note can hold. */
  tooLarge: string[];
}

const isChatArchive = ({ name }: File) => /whatsapp.*\.zip$/i.test(name);

const typeOf = ({ type }: File): AttachmentType =>
  (["image", "video", "audio"] as const).find((kind) => type.startsWith(`${kind}/`)) ?? "document";

export function sortFiles(files: readonly File[]): ChosenFiles {
  const chosen: ChosenFiles = { attachments: [], archives: [], tooLarge: [] };
  for (const file of files) {
    const { name, size } = file;
    if (isChatArchive(file)) chosen.archives.push(file);
    else if (size > LARGEST_FILE) chosen.tooLarge.push(name);
    else chosen.attachments.push({ name, size, type: typeOf(file), read: () => blobToBase64(file) });
  }
  return chosen;
}

/** Call it directly from a press: browsers open no chooser on their own account. */
export const chooseAttachments = async (): Promise<ChosenFiles> =>
  sortFiles(await chooseFiles({ accept: ACCEPTED, multiple: true }));
