import { UNSAVED_FOLDER, UNSAVED_KEY } from "#/bridge/storageKeys";
import { pageRest } from "#/lib/keptPage";
import { noteText, readStoredText, removeStored, storedKeys } from "#/lib/storage";
import type { UnsavedFiles } from "./putDownFile";

const keyOf = (path: string) => `${UNSAVED_KEY}${path.slice(UNSAVED_FOLDER.length + 1)}` as const;

/**
 * Files of unsaved texts that lose no word with the page: when it ends, it has no time left to write a file, but
 * local storage takes a text at once. Where that has no room, as for many photos, the file is a second older.
 */
export function keepLastWords(files: UnsavedFiles): UnsavedFiles {
  /** Texts that aren't in their files yet, and nothing for files that aren't deleted yet. */
  const coming = new Map<string, string>();
  let page: "here" | "leaving" | "over" = "here";
  let leave = (): void => undefined;
  let left = new Promise<void>((resolve) => (leave = resolve));

  addEventListener("pagehide", () => {
    if (page !== "here") return;
    page = "leaving";
    for (const [path, text] of coming) noteText(keyOf(path), text);
    // Newer texts wait for these: they come next, in the same moment. Later ones would come from a page that is kept
    // and hasn't come to rest, when somebody else may have picked the texts up.
    leave();
    setTimeout(() => {
      if (page === "leaving") page = "over";
    });
  });
  const comeBack = () => {
    if (page === "here") return;
    // Somebody else may have picked the texts up by now. Only a page that goes on still has a say in them.
    page = "over";
    void (pageRest() ?? Promise.resolve()).then(() => {
      page = "here";
      left = new Promise((resolve) => (leave = resolve));
    });
  };
  // Ahead of whoever asks the page whether it may close: it would put its texts down once more.
  addEventListener("pageshow", comeBack, { capture: true });

  return {
    async list(folder) {
      const noted = storedKeys().filter((key) => key.startsWith(UNSAVED_KEY));
      const names = [...(await files.list(folder)), ...noted.map((key) => key.slice(UNSAVED_KEY.length))];
      return [...new Set(names)];
    },
    readText: async (path) => readStoredText(keyOf(path)) ?? files.readText(path),
    async write(path, text) {
      if (page === "leaving") noteText(keyOf(path), text);
      if (page !== "here") return;
      const noted = readStoredText(keyOf(path));
      const writing = files.write(path, text).then(() => {
        if (noted !== null && readStoredText(keyOf(path)) === noted) removeStored(keyOf(path));
      });
      coming.set(path, text);
      await Promise.race([writing, left]).finally(() => coming.delete(path));
    },
    async delete(path) {
      if (page === "leaving") noteText(keyOf(path), "");
      if (page !== "here") return true;
      removeStored(keyOf(path));
      const deleting = files.delete(path);
      coming.set(path, "");
      return Promise.race([deleting, left.then(() => true)]).finally(() => coming.delete(path));
    },
  };
}
