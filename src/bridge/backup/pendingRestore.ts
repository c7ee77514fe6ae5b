import type { JournalEntry } from "#/journal/entry";
import { inTurnAcrossWindows } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";
import type { StoredTexts } from "../contract/backup";
import { ENTRIES_PATH, withoutDuplicates } from "../entriesStore";
import { restoreLocalStorage } from "./restoreLocalStorage";

/**
 * A restore gathers everything in this folder first. Until its journal file is whole, the old journal stands
 * and the folder is rubbish; from then on the new one does, and a restore that was cut off is finished.
 */
export const RESTORE_FOLDER = "restore";
export const RESTORED_MEDIA = `${RESTORE_FOLDER}/media`;
const JOURNAL_FILE = `${RESTORE_FOLDER}/journal.json`;

export interface RestoredJournal {
  entries: JournalEntry[];
  localStorage: StoredTexts;
  /** Names inside the media folder. */
  media: string[];
}

/** From the end of this call on, the restored journal is the journal. */
export const commitRestore = (files: FileStore, journal: RestoredJournal): Promise<void> =>
  files.write(JOURNAL_FILE, JSON.stringify(journal));

async function readJournalFile(files: FileStore): Promise<RestoredJournal | undefined> {
  const text = await files.readText(JOURNAL_FILE);
  try {
    return text === undefined ? undefined : (JSON.parse(text) as RestoredJournal);
  } catch {
    return undefined;
  }
}

/**
 * Puts a committed restore in place and answers true; clears away one that never got so far.
 * It can be cut off anywhere and run again.
 */
export async function finishRestore(files: FileStore): Promise<boolean> {
  const journal = await readJournalFile(files);
  if (!journal) {
    if ((await files.list(RESTORED_MEDIA)).length > 0) await files.removeFolder(RESTORE_FOLDER);
    return false;
  }
  const named = new Set(journal.media);
  for (const name of await files.list("media")) {
    if (!named.has(name)) await files.delete(`media/${name}`);
  }
  for (const name of await files.list(RESTORED_MEDIA)) {
    await files.move(`${RESTORED_MEDIA}/${name}`, `media/${name}`);
  }
  await inTurnAcrossWindows("entries", () =>
    files.write(ENTRIES_PATH, JSON.stringify(withoutDuplicates(journal.entries))),
  );
  restoreLocalStorage(journal.localStorage);
  // This file first: were it left behind alone, the next start would restore over newer entries.
  await files.delete(JOURNAL_FILE);
  await files.removeFolder(RESTORE_FOLDER);
  return true;
}
