import { base64ToBytes } from "#/lib/bytes";

export type ChatMediaType = "image" | "audio" | "video";

const EXTENSIONS: Record<ChatMediaType, readonly string[]> = {
  audio: ["opus", "mp3", "m4a", "aac", "ogg", "wav"],
  video: ["mp4", "mov", "avi", "mkv"],
  image: ["jpg", "jpeg", "png", "gif", "webp"],
};

const KNOWN = [...Object.values(EXTENSIONS).flat(), "pdf"].join("|");
const FILE_NAME = String.raw`(.*\.(${KNOWN}))`;

/** "<attached: a.jpg>", "a.jpg (file attached)", or the name alone. */
const MEDIA_LINES = [
  String.raw`<[^:>]*:\s*${FILE_NAME}\s*>`,
  String.raw`${FILE_NAME}\s*\([^)]*\)`,
  FILE_NAME,
].map((form) => new RegExp(`^${form}$`, "i"));

/** No device has longer file names, and a stranger's text may be made to keep the search busy. */
const LONGEST_LINE = 1000;

/** What phones write behind a file, in the languages of the journal. Others write "(haha)" there, too. */
const SENT = /\((file attached|Datei angehängt|archivo adjunto|fichier joint|file allegato)\)$/i;

interface MediaLine {
  fileName: string;
  ext: string;
  /** Surely a file; else it may be a sentence that ends like one. */
  isSent: boolean;
}

export function parseWhatsAppMediaLine(text: string): MediaLine | undefined {
  if (text.length > LONGEST_LINE || !text.includes(".")) return undefined;
  for (const [i, form] of MEDIA_LINES.entries()) {
    const [, fileName, ext] = form.exec(text) ?? [];
    const isSent = i === 0 || SENT.test(text);
    if (fileName && ext) return { fileName: fileName.trim(), ext: ext.toLowerCase(), isSent };
  }
  return undefined;
}

export const whatsAppMediaType = (extension: string): ChatMediaType | undefined =>
  (Object.keys(EXTENSIONS) as ChatMediaType[]).find((type) => EXTENSIONS[type].includes(extension));

export const extensionOf = (fileName: string): string =>
  fileName.slice(fileName.lastIndexOf(".") + 1).toLowerCase();

const MIME_TYPES = new Map([
  ["jpg", "image/jpeg"],
  ["jpeg", "image/jpeg"],
  ["png", "image/png"],
  ["gif", "image/gif"],
  ["webp", "image/webp"],
  ["mp3", "audio/mpeg"],
  ["wav", "audio/wav"],
  ["aac", "audio/aac"],
  ["m4a", "audio/mp4"],
  ["ogg", "audio/ogg"],
  ["opus", "audio/ogg"],
  ["mp4", "video/mp4"],
  ["mov", "video/quicktime"],
  ["avi", "video/x-msvideo"],
  ["mkv", "video/x-matroska"],
  ["pdf", "application/pdf"],
]);

/** No type here runs anything: what a stranger's file is called never makes it a page. */
export const mimeTypeForFileName = (fileName: string): string =>
  MIME_TYPES.get(extensionOf(fileName)) ?? "application/octet-stream";

/** Throws when the text is no base64. Whoever asks for an address gives it back with `revokeObjectURL`. */
export const base64ToObjectUrl = (base64: string, fileName: string): string =>
  URL.createObjectURL(new Blob([base64ToBytes(base64)], { type: mimeTypeForFileName(fileName) }));

export function canPlayOpus(): boolean {
  try {
    return document.createElement("audio").canPlayType('audio/ogg; codecs="opus"') !== "";
  } catch {
    return false;
  }
}

export const needsOpus = (fileName: string): boolean => ["opus", "ogg"].includes(extensionOf(fileName));
