import { Capacitor } from "@capacitor/core";
import { concatBytes } from "#/lib/bytes";
import { cacheFiles } from "./files";

/** A file that is written piece by piece and then given to the user. */
export interface OutgoingFile {
  write(piece: Uint8Array<ArrayBuffer>): Promise<void>;
  /** A phone asks where to send it, a browser downloads it. Rejects when a phone can't or the user won't. */
  handOver(): Promise<void>;
}

/** Copies that a phone hands to other apps, which may read them later. */
export const OUTGOING_FOLDER = "outgoing";

export const startOutgoingFile = (name: string): Promise<OutgoingFile> =>
  Capacitor.isNativePlatform() ? sharedFile(name) : Promise.resolve(downloadedFile(name));

/** Each append is a call into the phone's own code: small pieces go together. */
const APPENDED_AT_ONCE = 4_000_000;

async function sharedFile(name: string): Promise<OutgoingFile> {
  const path = `${OUTGOING_FOLDER}/${name}`;
  await cacheFiles.removeFolder(OUTGOING_FOLDER);
  await cacheFiles.write(path, "");
  let waiting: Uint8Array[] = [];
  let waitingLength = 0;
  const append = async () => {
    await cacheFiles.append(path, concatBytes(...waiting));
    waiting = [];
    waitingLength = 0;
  };
  return {
    write: async (piece) => {
      waiting.push(piece);
      waitingLength += piece.length;
      if (waitingLength >= APPENDED_AT_ONCE) await append();
    },
    handOver: async () => {
      await append();
      const [{ Directory, Filesystem }, { Share }] = await Promise.all([
        import("@capacitor/filesystem"),
        import("@capacitor/share"),
      ]);
      const { uri } = await Filesystem.getUri({ path, directory: Directory.Cache });
      await Share.share({ title: name, files: [uri] });
    },
  };
}

/** The share plugin's browser form leaves files out and still answers that they were shared. */
function downloadedFile(name: string): OutgoingFile {
  // The browser keeps parts like these outside the page's memory.
  const parts: Blob[] = [];
  return {
    write: async (piece) => void parts.push(new Blob([piece])),
    handOver: async () => {
      const address = URL.createObjectURL(new Blob(parts, { type: "application/octet-stream" }));
      const link = document.createElement("a");
      link.href = address;
      link.download = name;
      link.click();
      setTimeout(() => URL.revokeObjectURL(address), 60_000);
    },
  };
}
