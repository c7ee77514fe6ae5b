import { inTurnAcrossWindows } from "#/lib/queue";
import { dataFiles } from "#/platform/files";
import type { RestoreResult } from "../contract/backup";
import { entriesStore } from "../entries";
import { keptName } from "../mediaNames";
import type { ReportProgress } from "./buildBackupFile";
import { INVALID_FORMAT, openBackup, type OpenedBackup } from "./openBackup";
import { commitRestore, finishRestore, RESTORE_FOLDER, RESTORED_MEDIA } from "./pendingRestore";

/**
 * Replaces the journal by the backup's, whole or not at all. The caller loads the page anew afterwards.
 * A device that can't hold the backup rejects, with the old journal as it was.
 */
export async function restoreBackupPayload(
  file: Blob | Uint8Array<ArrayBuffer>,
  password: string,
  report: ReportProgress,
): Promise<RestoreResult> {
  report("decrypting", 0);
  const backup = await openBackup(file instanceof Blob ? file : new Blob([file]), password);
  if ("error" in backup) return { success: false, error: backup.error };
  report("decrypting", 100);

  report("extracting", 0);
  const restored = await inTurnAcrossWindows("restore", async () => {
    try {
      if (!(await gather(backup, report))) return false;
    } catch (error) {
      await dataFiles.removeFolder(RESTORE_FOLDER);
      throw error;
    }
    await putInPlace();
    return true;
  });
  if (restored) await entriesStore.reload();
  else return { success: false, error: INVALID_FORMAT };
  report("extracting", 100);
  return { success: true, metadata: backup.metadata, localStorageData: backup.localStorage };
}

/** Writes everything beside the present journal. False when a photo of the backup is no photo. */
async function gather(backup: OpenedBackup, report: ReportProgress): Promise<boolean> {
  await dataFiles.removeFolder(RESTORE_FOLDER);
  const names = new Set<string>();
  for (const [i, medium] of backup.media.entries()) {
    const bytes = await medium.read();
    if (!bytes) {
      await dataFiles.removeFolder(RESTORE_FOLDER);
      return false;
    }
    const name = keptName(medium.name);
    names.add(name);
    await dataFiles.write(`${RESTORED_MEDIA}/${name}`, bytes);
    report("extracting", Math.round(((i + 1) / backup.media.length) * 100));
  }
  const { entries, localStorage } = backup;
  await commitRestore(dataFiles, { entries, localStorage, media: [...names] });
  return true;
}

async function putInPlace(): Promise<void> {
  try {
    await finishRestore(dataFiles);
  } catch (error) {
    // There is no way back any more, and the next start goes on from here: the caller's reload is that start.
    console.error("[BackupMobile] The restore goes on at the next start:", (error as Error).message);
  }
}
