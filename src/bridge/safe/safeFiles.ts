import { Capacitor } from "@capacitor/core";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import { errorName } from "#/lib/errorMessage";
import { cacheFiles, dataFiles } from "#/platform/files";
import { giveFile } from "#/platform/share";
import type { SafeBridge } from "../contract/safe";
import { plainName } from "../mediaNames";

export const ATTACHMENTS_FOLDER = "safe-attachments";
const TEMP_FOLDER = "safe-temp";

const isDirectlyIn = (folder: string, path: string) => {
  const [first, name, ...deeper] = path.split(/[\\/]/);
  return first === folder && name !== undefined && !/^\.*$/.test(name) && deeper.length === 0;
};

/** The path itself, when it is one of the Safe's own files. */
function inside(folder: string, path: string): string {
  if (!isDirectlyIn(folder, path)) throw new Error(`This is no file of the Safe: ${path}`);
  return path;
}

/** Removes opened attachments: they lie there readable. */
export async function emptySafeTemp(): Promise<void> {
  if ((await cacheFiles.list(TEMP_FOLDER)).length > 0) await cacheFiles.removeFolder(TEMP_FOLDER);
}

const removeCopies = () =>
  emptySafeTemp().catch((error: unknown) =>
    console.error("What the Safe has given out stays for now:", errorName(error)),
  );

/** A whole film at once is too much for a phone. */
const PIECE = 4_000_000;

/** Until the app that was given a file answers, it may be reading it. */
let answer: Promise<unknown> = Promise.resolve();
/** How often the Safe was closed: what isn't written by then doesn't go out any more. */
let closings = 0;

/** Gives the user an attachment as it came in. `onWritten` hears when only another app is waited for. */
export async function giveAttachment(
  name: string,
  bytes: Uint8Array<ArrayBuffer>,
  onWritten?: () => void,
): Promise<void> {
  const asked = closings;
  const fill = async (write: (piece: Uint8Array<ArrayBuffer>) => Promise<void>) => {
    for (let at = 0; at < bytes.length; at += PIECE) {
      await write(bytes.subarray(at, at + PIECE));
      if (closings !== asked) throw new Error("Share canceled");
    }
    onWritten?.();
  };
  // No name leads out of the folder for copies.
  const lastName = name.split(/[\\/]/).at(-1)!.replace(/^\.*$/, "_");
  const giving = emptySafeTemp().then(() => giveFile(lastName, fill, TEMP_FOLDER));
  answer = giving.catch(() => undefined);
  try {
    await giving;
  } catch (error) {
    await removeCopies();
    throw error;
  }
  // An iPhone answers when the other app is done. Android's may read on: there the copy goes when the Safe is closed.
  if (Capacitor.getPlatform() === "ios") await removeCopies();
}

/** For when the Safe is closed: of what it has given out, no readable copy stays on a phone. */
export function takeBackAttachments(): Promise<void> {
  closings++;
  return answer.then(removeCopies);
}

type SafeFilesBridge = Pick<
  SafeBridge,
  | "writeAttachmentFile"
  | "readAttachmentFile"
  | "deleteAttachmentFile"
  | "getAttachmentFileSize"
  | "writeTempFile"
  | "readFileAsBase64"
  | "deleteTempFile"
>;

export const safeFiles: SafeFilesBridge = {
  writeAttachmentFile: async (text, fileName) => {
    const [extension = ""] = /\.[A-Za-z0-9_-]+$/.exec(fileName) ?? [];
    const name = `${Date.now()}-${crypto.randomUUID().slice(0, 8)}${extension}.enc`;
    const path = `${ATTACHMENTS_FOLDER}/${name}`;
    await dataFiles.write(path, text);
    return path;
  },

  readAttachmentFile: async (path) => {
    const text = await dataFiles.readText(inside(ATTACHMENTS_FOLDER, path));
    if (text === undefined) throw new Error(`No such file: ${path}`);
    return text;
  },

  deleteAttachmentFile: async (path) => {
    try {
      return await dataFiles.delete(inside(ATTACHMENTS_FOLDER, path));
    } catch {
      return false;
    }
  },

  getAttachmentFileSize: async (path) => {
    try {
      return (await dataFiles.size(inside(ATTACHMENTS_FOLDER, path))) ?? 0;
    } catch {
      return 0;
    }
  },

  writeTempFile: async (fileName, base64) => {
    const path = `${TEMP_FOLDER}/${plainName(fileName)}`;
    await cacheFiles.write(inside(TEMP_FOLDER, path), base64ToBytes(base64));
    return path;
  },

  readFileAsBase64: async (path) => {
    const bytes = isDirectlyIn(TEMP_FOLDER, path)
      ? await cacheFiles.read(path)
      : await dataFiles.read(inside(ATTACHMENTS_FOLDER, path));
    if (!bytes) throw new Error(`No such file: ${path}`);
    return bytesToBase64(bytes);
  },

  deleteTempFile: async (path) => {
    try {
      await cacheFiles.delete(inside(TEMP_FOLDER, path));
    } catch {
      // It goes at the next start.
    }
  },
};
