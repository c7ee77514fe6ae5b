import { dataFiles } from "#/platform/files";
import type { OkResult } from "../contract/results";
import type { SafeBridge } from "../contract/safe";
import { eraseSafeAccess, safeAccess } from "./safeAccess";
import { safeBiometrics } from "./safeBiometrics";
import { decryptSafeRecord, encryptSafeRecord } from "./safeCipher";
import { ATTACHMENTS_FOLDER, emptySafeTemp, safeFiles } from "./safeFiles";
import { safeNotes, safeStore } from "./safeNotes";

const onlyOnDesktop = async () => ({ success: false as const, error: "Not available on mobile" });

/** It begins with a text that is found at once, also among megabytes of encrypted pictures. */
const FILE_PATHS = new RegExp(`${ATTACHMENTS_FOLDER}/[\\w.-]+`, "g");

/** Deletes the attachment files that no note names. Only while nothing is being saved. */
async function cleanupOrphanedAttachments(): Promise<OkResult<{ removed: string[] }>> {
  const names = await dataFiles.list(ATTACHMENTS_FOLDER);
  const lists = (await safeNotes.getAllNotes()).map(({ attachments = "" }) => attachments);
  // What was set aside of a damaged list still needs its files.
  lists.push(...(await safeStore.readSetAside()));
  const named = new Set(lists.flatMap((list) => list.match(FILE_PATHS) ?? []));
  const removed = names.filter((name) => !named.has(`${ATTACHMENTS_FOLDER}/${name}`));
  for (const name of removed) await dataFiles.delete(`${ATTACHMENTS_FOLDER}/${name}`);
  return { ok: true, removed };
}

/**
 * The Safe: secret notes behind a protection of their own. Its window decides which password encrypts them
 * and passes it to every call; none is kept here.
 */
export const safe: SafeBridge = {
  ...safeAccess,
  ...safeNotes,
  ...safeFiles,
  ...safeBiometrics,

  // A phone goes to "#/safe" instead.
  openWindow: async () => undefined,

  encryptAttachment: (base64, password) => encryptSafeRecord(base64, password),
  decryptAttachment: decryptSafeRecord,
  cleanupOrphanedAttachments,

  resetSafe: async () => {
    await safeStore.erase();
    await eraseSafeAccess();
    await dataFiles.removeFolder(ATTACHMENTS_FOLDER);
    await safeBiometrics.biometricDisable();
    await emptySafeTemp();
  },

  processLargeWhatsAppZip: onlyOnDesktop,
  extractLargeWhatsAppZip: onlyOnDesktop,
  onWhatsAppExtractProgress: () => () => undefined,
  selectLargeFile: async () => ({ success: false, canceled: true }),
};
