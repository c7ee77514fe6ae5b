import { inTurnAcrossWindows } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";
import { dataFiles } from "#/platform/files";
import type { RestoreResult } from "../contract/backup";
import { entriesStore } from "../entries";
import { keptName } from "../mediaNames";
import type { ReportProgress } from "./buildBackupFile";
import { INVALID_FORMAT, openBackup, type OpenedBackup } from "./openBackup";
import { commitRestore, finishRestore, RESTORE_FOLDER, RESTORED_MEDIA } from "./pendingRestore";

/** Replaces this journal by the backup's. The caller loads the page anew afterwards. */
export async function restoreBackupPayload(
  file: Blob | Uint8Array<ArrayBuffer>,
  password: string,
  report: ReportProgress,
): Promise<RestoreResult> {
  const blob = file instanceof Blob ? file : new Blob([file]);
  const result = await restoreInto(dataFiles, blob, password, report);
  // A failure changes nothing: the page that is loaded next reads them again.
  if (result.success) await entriesStore.reload().catch(() => undefined);
  return result;
}

/** Whole or not at all: a device that can't hold the backup rejects, with the old journal as it was. */
export async function restoreInto(
  files: FileStore,
  file: Blob,
  password: string,
  report: ReportProgress,
): Promise<RestoreResult> {
  report("decrypting", 0);
  const backup = await openBackup(file, password, report);
  if ("error" in backup) return { success: false, error: backup.error };
  report("decrypting", 100);

  report("extracting", 0);
  const restored = await inTurnAcrossWindows("restore", async () => {
    let committed = false;
    try {
      committed = await gather(files, backup, report);
    } finally {
      if (!committed) await files.removeFolder(RESTORE_FOLDER);
    }
    if (committed) await putInPlace(files);
    return committed;
  });
  if (!restored) return { success: false, error: INVALID_FORMAT };
  report("extracting", 100);
  return { success: true, metadata: backup.metadata, localStorageData: backup.localStorage };
}

/** Writes everything beside the present journal. False when a photo of the backup is none. */
async function gather(files: FileStore, backup: OpenedBackup, report: ReportProgress): Promise<boolean> {
  await files.removeFolder(RESTORE_FOLDER);
  const names = new Set<string>();
  for (const [i, medium] of backup.media.entries()) {
    const bytes = await medium.read();
    if (!bytes) return false;
    const name = keptName(medium.name);
    names.add(name);
    await files.write(`${RESTORED_MEDIA}/${name}`, bytes);
    report("extracting", Math.round(((i + 1) / backup.media.length) * 100));
  }
  const { entries, localStorage } = backup;
  await commitRestore(files, { entries, localStorage, media: [...names] });
  return true;
}

async function putInPlace(files: FileStore): Promise<void> {
  try {
    await finishRestore(files);
  } catch (error) {
    // There is no way back any more. The caller loads the page anew, and the start goes on from here.
    console.error("[BackupMobile] The restore goes on at the next start:", (error as Error).message);
  }
}
