import { dataFiles } from "#/platform/files";
import type { SafeBridge } from "../contract/safe";
import { clearSafeAccess, safeAccess } from "./safeAccess";
import { safeBiometrics } from "./safeBiometrics";
import { decryptSafeRecord, encryptSafeRecord } from "./safeCipher";
import { ATTACHMENTS_FOLDER, emptySafeTemp, safeFiles } from "./safeFiles";
import { safeNotes, safeStore } from "./safeNotes";

const onlyOnDesktop = async () => ({ success: false as const, error: "Not available on mobile" });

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
  cleanupOrphanedAttachments: async () => ({ ok: true, removed: [] }),

  resetSafe: async () => {
    await safeStore.erase();
    clearSafeAccess();
    await dataFiles.removeFolder(ATTACHMENTS_FOLDER);
    await safeBiometrics.biometricDisable();
    await emptySafeTemp();
  },

  processLargeWhatsAppZip: onlyOnDesktop,
  extractLargeWhatsAppZip: onlyOnDesktop,
  onWhatsAppExtractProgress: () => () => undefined,
  selectLargeFile: async () => ({ success: false, canceled: true }),
};
