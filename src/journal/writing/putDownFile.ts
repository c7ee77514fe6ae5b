import { UNSAVED_FOLDER } from "#/bridge/storageKeys";
import { createQueue } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";

const WAIT_MS = 1000;

/** Tells which windows are alive: each holds the lock of its own file until it ends. */
export interface FileLocks {
  hold: (name: string) => void;
  /** Runs the task only when nobody holds the name. */
  ifFree: (name: string, task: () => Promise<void>) => Promise<void>;
}

/**
 * Keeps a copy of what this window hasn't saved yet, for the case that the app dies. One file for each
 * window; what a dead window left behind is picked up by the next one that opens the journal.
 */
export function createPutDownFile<Sheet>(
  files: FileStore,
  locks: FileLocks,
  /** Tells the files of one form from those of another. */
  ending: string,
  /** What isn't saved, and how it is put down. */
  unsavedSheets: () => Sheet[],
  putDown: (sheet: Sheet) => unknown,
) {
  const name = `${crypto.randomUUID()}${ending}`;
  const path = `${UNSAVED_FOLDER}/${name}`;
  const inTurn = createQueue();
  /** What the file holds. */
  let kept = new Set<Sheet>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isHeld = false;
  let writes = 0;
  /** Large texts are put down less often: typing must not wait for it. */
  let wait = WAIT_MS;

  /** Brings the file up to date; false when the device refuses. It will refuse the save, too: that one tells. */
  function write(): Promise<boolean> {
    clearTimeout(timer);
    timer = undefined;
    writes++;
    return inTurn(async () => {
      const unsaved = unsavedSheets();
      if (unsaved.length === 0 && kept.size === 0) return true;
      if (!isHeld) locks.hold(name);
      isHeld = true;
      const began = performance.now();
      const text = JSON.stringify(unsaved.map(putDown));
      wait = Math.max(WAIT_MS, 50 * (performance.now() - began));
      if (unsaved.length > 0) await files.write(path, text);
      else await files.delete(path);
      kept = new Set(unsaved);
      return true;
    })
      .catch((error: unknown) => {
        console.error("Unsaved text couldn't be put down:", error);
        return false;
      })
      .finally(() => writes--);
  }

  return {
    write,
    /** At the latest a second after a change. */
    writeSoon(): void {
      timer ??= setTimeout(() => void write(), wait);
    },
    /** Before a save: an older text left in the file would look like somebody else's afterwards. */
    async bringUpToDate(sheet: Sheet): Promise<void> {
      if (kept.has(sheet) || writes > 0) await write();
    },

    /** Hands over what dead windows left behind, then removes their files. */
    async collect(take: (text: string) => Promise<void>): Promise<void> {
      const names = await files.list(UNSAVED_FOLDER);
      for (const other of names.filter((found) => found !== name && found.endsWith(ending))) {
        await locks.ifFree(other, async () => {
          try {
            const text = await files.readText(`${UNSAVED_FOLDER}/${other}`);
            if (text) await take(text);
            await files.delete(`${UNSAVED_FOLDER}/${other}`);
          } catch (error) {
            // It stays for the next time, and keeps no other file waiting.
            console.error("Unsaved text couldn't be picked up:", error);
          }
        });
      }
    },
  };
}
