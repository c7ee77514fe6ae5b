import type { PlaceRecord } from "#/content/place";
import { api } from "#/bridge/api";
import { bytesToBase64 } from "#/lib/bytes";
import type { EntryMediaItem } from "../../entry";
import type { EntrySaves } from "./entryKind";
import type { EntrySheet } from "./sheet";

const stamp = () => `${Date.now()}-${Math.floor(Math.random() * 1_000_001)}`;

const bytesOf = async (file: Blob) => new Uint8Array(await file.arrayBuffer());

/** Rejects for a file that is no picture. */
async function checkPicture(file: Blob): Promise<void> {
  (await createImageBitmap(file)).close();
}

type Position = { latitude: number; longitude: number } | null;

/** Where a picture was taken, when it is known. It may take for ever: nothing of the entry waits for it. */
export async function findPlace(gps: Position): Promise<PlaceRecord | null> {
  if (!gps?.latitude || !gps.longitude) return null;
  try {
    const place = await api().location.reverseGeocode(gps.latitude, gps.longitude);
    const isOnMap = [place?.latitude, place?.longitude].every(Number.isFinite);
    return place?.name && isOnMap ? place : null;
  } catch (error) {
    console.error("Error reverse geocoding GPS coordinates:", error);
    return null;
  }
}

/** Files are stored the moment they are added; each ends up with the entry on which it was started. */
export function createAttachments(saves: EntrySaves) {
  const attach = (sheet: EntrySheet, item: EntryMediaItem) =>
    saves.change(sheet, { media: [...sheet.fields.media, item] });

  return {
    /** Answers the position where the picture was taken, when it is known. Rejects when nothing was attached. */
    addPicture: (sheet: EntrySheet, file: File): Promise<Position> =>
      saves.make(
        sheet,
        (async () => {
          const { path, mime, gps } = await api().files.save(
            `${stamp()}-${file.name}`,
            await bytesOf(file),
            file.type,
          );
          await checkPicture(file);
          attach(sheet, { type: "image", path, name: file.name, mime });
          return gps;
        })(),
      ),

    /** Answers the stored item and the address to put into the text. */
    addPictureOfText: (sheet: EntrySheet, file: File): Promise<{ path: string; address: string }> =>
      saves.make(
        sheet,
        (async () => {
          const bytes = await bytesOf(file);
          const { path, mime } = await api().files.save(`${stamp()}-${file.name}`, bytes, file.type);
          attach(sheet, { type: "image", path, name: file.name, mime });
          return { path, address: `data:${file.type};base64,${bytesToBase64(bytes)}` };
        })(),
      ),

    /** Takes the sound that is still being finished. */
    addRecording: (sheet: EntrySheet, finishing: Promise<Blob | undefined>): Promise<void> =>
      saves.make(
        sheet,
        (async () => {
          const sound = await finishing;
          if (!sound) return;
          const ending = /mp4|aac/.test(sound.type) ? "m4a" : "webm";
          const { path, mime } = await api().files.save(
            `${stamp()}-recording.${ending}`,
            await bytesOf(sound),
            sound.type,
          );
          const { title, media } = sheet.fields;
          const number = media.filter(({ type }) => type === "audio").length + 1;
          attach(sheet, { type: "audio", path, name: `${title.trim() || "Aufnahme"}-${number}`, mime });
        })(),
      ),

    /** False when the file is still there. */
    async remove(sheet: EntrySheet, path: string): Promise<boolean> {
      if (!(await api().files.delete(path))) return false;
      saves.change(sheet, { media: sheet.fields.media.filter((item) => item.path !== path) });
      return true;
    },
  };
}
