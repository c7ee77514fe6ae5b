import { api } from "#/bridge/api";
import { listZipFiles, type ZipFile } from "#/bridge/backup/zip";
import type { ChatArchiveCounts } from "#/bridge/contract/safe";
import { blobToBase64, bytesToBase64 } from "#/lib/bytes";
import { errorName } from "#/lib/errorMessage";
import { type ChatMediaType, extensionOf, whatsAppMediaType } from "../chat/media";
import { byteEstimate } from "../vault/records";
import { LARGEST_FILE } from "./chooseAttachments";
import type { ShownAttachment } from "./shown";

export interface WhatsAppImportSelection {
  chat: boolean;
  images: boolean;
  audios: boolean;
  videos: boolean;
}

export interface ImportWatch {
  onProgress: (percent: number) => void;
  isCancelled: () => boolean;
}

export interface ImportedChat {
  /** The chat's text first. Empty when the import was called off. */
  attachments: ShownAttachment[];
  /** The names of files that no note can hold. */
  tooLarge: string[];
}

/** An exported chat whose parts are known and can be taken over. */
export interface ChatArchive {
  counts: ChatArchiveCounts;
  importParts(selection: WhatsAppImportSelection, watch: ImportWatch): Promise<ImportedChat>;
  /** Nobody wants it any more. */
  close(): Promise<void>;
}

const PART_OF = { image: "images", audio: "audios", video: "videos" } as const;

/** Stickers, which are webp files, stay in the archive. */
const mediaTypeOf = (name: string) =>
  extensionOf(name) === "webp" ? undefined : whatsAppMediaType(extensionOf(name));

/** By its surest name first: other texts may have been sent in the chat. */
function findChat(files: readonly ZipFile[], archiveName: string): ZipFile | undefined {
  const texts = files.filter(({ name }) => extensionOf(name) === "txt");
  const find = (part: string) => texts.find(({ name }) => name.toLowerCase().includes(part));
  // Android names it like the archive, in the phone's language: "WhatsApp Chat with Lena.txt".
  const likeArchive = archiveName.replace(/zip$/i, "txt");
  return (
    texts.find(({ name }) => name === likeArchive) ??
    find("_chat.txt") ??
    find("whatsapp") ??
    find("chat.txt")
  );
}

function chatDocument(archiveName: string, text: string): ShownAttachment {
  return {
    name: archiveName.replace(".zip", "_chat.txt"),
    type: "document",
    size: text.length,
    read: async () => bytesToBase64(new TextEncoder().encode(text)),
    decryptedTextContent: text,
  };
}

/** One damaged picture doesn't cost the rest of the chat; an archive that has gone does. */
async function readMedia(archive: File, file: ZipFile): Promise<string> {
  try {
    return await blobToBase64(await file.read());
  } catch (error) {
    await archive.slice(0, 1).arrayBuffer();
    console.error("Failed to extract media file:", errorName(error));
    return "";
  }
}

/** Reads the archive where it lies: its pictures are read one by one, when the note is saved. */
export async function openChatArchive(archive: File): Promise<ChatArchive> {
  const files = await listZipFiles(archive);
  const chat = findChat(files, archive.name);
  const media = files.flatMap((file) => {
    const type = file === chat ? undefined : mediaTypeOf(file.name);
    return type ? [{ file, type }] : [];
  });
  const count = (wanted: ChatMediaType) => media.filter(({ type }) => type === wanted).length;

  return {
    counts: {
      chat: chat !== undefined,
      images: count("image"),
      audios: count("audio"),
      videos: count("video"),
    },
    async importParts(selection, { onProgress, isCancelled }) {
      const imported: ImportedChat = { attachments: [], tooLarge: [] };
      if (selection.chat && chat) {
        onProgress(50);
        // A small archive can hold more text than any device.
        if (chat.size > LARGEST_FILE) imported.tooLarge.push(chat.name);
        else imported.attachments.push(chatDocument(archive.name, await (await chat.read()).text()));
      }
      onProgress(60);
      for (const { file, type } of media) {
        if (!selection[PART_OF[type]]) continue;
        const name = file.name.slice(file.name.lastIndexOf("/") + 1);
        if (file.size > LARGEST_FILE) imported.tooLarge.push(name);
        else imported.attachments.push({ name, type, size: file.size, read: () => readMedia(archive, file) });
      }
      return isCancelled() ? { attachments: [], tooLarge: [] } : imported;
    },
    close: async () => undefined,
  };
}

/** Only a copy that the host has made is ever deleted, never the file that the user chose where it lies. */
export function isTemporaryCopy(path: string): boolean {
  const parts = path.split(/[\\/]/);
  const folder = parts.findIndex((part) => ["tmp", "Temp", "T"].includes(part));
  return (
    folder >= 0 &&
    !parts.includes("..") &&
    parts.slice(folder + 1).some((part) => part.startsWith("quillaby-"))
  );
}

/** What went wrong while a host looked at an archive: at which step, and in its own words. */
export class HostArchiveError extends Error {
  constructor(
    readonly step: "select" | "scan",
    message: string,
  ) {
    super(message);
  }
}

/**
 * A desktop host reads a very large archive itself: the user chooses it once more, by its path. Nothing when
 * that is called off.
 */
export async function openHostArchive(): Promise<ChatArchive | undefined> {
  const { safe } = api();
  const chosen = await safe.selectLargeFile();
  if (!chosen.success) {
    if (chosen.canceled) return undefined;
    throw new HostArchiveError("select", chosen.error ?? "");
  }
  const { filePath, fileName = "whatsapp.zip" } = chosen;
  if (!filePath) throw new HostArchiveError("select", "");
  const close = async () => {
    if (!isTemporaryCopy(filePath)) return;
    await safe
      .deleteTempFile(filePath)
      .catch((error: unknown) => console.error("Failed to cleanup temp file:", errorName(error)));
  };
  const scanned = await safe.processLargeWhatsAppZip(filePath);
  if (!scanned.success) {
    await close();
    throw new HostArchiveError("scan", scanned.error ?? "");
  }

  return {
    counts: scanned.counts,
    async importParts(selection, { onProgress, isCancelled }) {
      const stopHearing = safe.onWhatsAppExtractProgress(({ percentage }) =>
        onProgress(20 + percentage * 0.7),
      );
      try {
        const extracted = await safe.extractLargeWhatsAppZip(filePath, selection);
        if (!extracted.success) throw new Error(extracted.error ?? "Failed to extract large ZIP");
        if (isCancelled()) return { attachments: [], tooLarge: [] };
        const { chatText, files } = extracted.result;
        const media = files.map(({ name, type, data }) => ({
          name,
          type,
          size: byteEstimate(data),
          read: async () => data,
        }));
        const isTooLarge = ({ size }: ShownAttachment) => size > LARGEST_FILE;
        return {
          attachments: [
            ...(chatText && selection.chat ? [chatDocument(fileName, chatText)] : []),
            ...media.filter((file) => !isTooLarge(file)),
          ],
          tooLarge: media.filter(isTooLarge).map(({ name }) => name),
        };
      } finally {
        stopHearing();
      }
    },
    close,
  };
}
