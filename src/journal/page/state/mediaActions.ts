import { createRecorder } from "#/content/recorder/recorder";
import type { JournalPageActions } from "../types";
import { findPlace } from "./attachments";
import type { Opening } from "./opening";
import type { PageContext } from "./world";

type MediaActions = Pick<
  JournalPageActions,
  | "handleImagePick"
  | "handleEditorImageInsert"
  | "deleteAttachment"
  | "toggleCover"
  | "startRecording"
  | "stopRecording"
  | "pauseRecording"
  | "resumeRecording"
  | "cancelRecording"
>;

/** Pictures and recordings of the entry of one opening. The messages are German in every language. */
export function createMediaActions({ world, attachments, set }: PageContext, opening: Opening): MediaActions {
  const { sheet } = opening;
  let uploads = 0;

  async function whileUploading<T>(upload: Promise<T>): Promise<T> {
    set(opening, { uploading: ++uploads > 0 });
    try {
      return await upload;
    } finally {
      set(opening, { uploading: --uploads > 0 });
    }
  }

  const recorder = createRecorder((state) => {
    set(opening, state);
    const isRecording = state.isRecording || state.recordingStarting;
    if (sheet && sheet.isRecording !== isRecording) world.saves.refill(sheet, { isRecording });
  }, world.openMicrophone);

  return {
    handleImagePick: async ({ target }) => {
      const file = target.files?.[0];
      if (!sheet || !file) return;
      try {
        const position = await whileUploading(attachments.addPicture(sheet, file));
        void findPlace(position).then(
          (place) => place && set(opening, { photoLocation: place, photoLocationPromptOpen: true }),
        );
      } catch (error) {
        console.error("Error saving image:", error);
        world.alert("Fehler beim Hochladen des Bildes. Siehe Konsole.");
      } finally {
        // The same picture can be chosen again.
        target.value = "";
      }
    },

    handleEditorImageInsert: async (file) => {
      if (!sheet) return undefined;
      try {
        const { path, address } = await attachments.addPictureOfText(sheet, file);
        opening.previews.add(path, address);
        return address;
      } catch (error) {
        console.error("Error saving editor image:", error);
        return undefined;
      }
    },

    deleteAttachment: async (path) => {
      if (!sheet) return;
      try {
        const isGone = await attachments.remove(sheet, path);
        if (!isGone) world.alert("Konnte Anhang nicht löschen. Siehe Konsole.");
      } catch (error) {
        console.error("Error during delete:", error);
        world.alert("Fehler beim Löschen des Anhangs");
      }
    },

    toggleCover: (path) => {
      if (!sheet) return;
      const reference = `media:${path}`;
      const coverImage = sheet.fields.coverImage === reference ? null : reference;
      world.saves.change(sheet, { coverImage });
    },

    startRecording: async () => {
      if (!sheet) return;
      world.stopPlayer();
      await recorder.start();
    },
    stopRecording: () => {
      if (!sheet?.isRecording) return;
      whileUploading(attachments.addRecording(sheet, recorder.stop())).catch((error: unknown) =>
        console.error("Error saving recording:", error),
      );
    },
    pauseRecording: recorder.pause,
    resumeRecording: recorder.resume,
    cancelRecording: () => recorder.cancel(),
  };
}
