import type { BiometricSecret } from "./lock";
import type { FileCondition, OkResult, SuccessResult, Unsubscribe } from "./results";

/** Base64 texts. */
export interface EncryptedBlob {
  ciphertext: string;
  iv: string;
  salt: string;
  tag: string;
  encryptionMethod: string;
}

export interface SafeNote {
  id: string;
  title: string;
  /** The encrypted text. */
  content: string;
  iv: string;
  salt: string;
  tag: string;
  createdAt: string;
  updatedAt: string;
  /** JSON text of the Safe window's attachment list; the bridge never reads it. */
  attachments?: string;
  encryptionMethod: string;
  pinned: number;
  hasNotePassword?: boolean;
  notePasswordIv?: string;
  notePasswordSalt?: string;
  notePasswordTag?: string;
  notePasswordCiphertext?: string;
}

export interface SafeSettings {
  passwordEnabled: boolean;
  passwordHash: string | null;
  passwordSalt: string | null;
  autoCloseEnabled: boolean;
  autoCloseMinutes: number;
}

export interface SafeSettingsPatch {
  passwordEnabled?: boolean;
  password?: string;
  passwordHash?: null;
  autoCloseEnabled?: boolean;
  autoCloseMinutes?: number;
}

export interface SafeBackupCode {
  hash: string;
  salt: string;
  used: boolean;
}

export interface SafeBiometricStatus {
  available: boolean;
  enrolled: boolean;
  biometryType: string;
}

export interface LargeFileSelection {
  success: boolean;
  canceled?: boolean;
  error?: string;
  filePath?: string;
  fileName?: string;
  fileSize?: number;
}

export interface ChatArchiveCounts {
  chat: boolean;
  images: number;
  audios: number;
  videos: number;
}

export interface ChatArchiveContent {
  chatText?: string;
  files: { name: string; type: "image" | "audio" | "video"; data: string }[];
}

export interface SafeBridge {
  openWindow(): Promise<void>;
  getSafeSettings(): Promise<SafeSettings>;
  updateSafeSettings(patch: SafeSettingsPatch): Promise<void>;
  verifySafePassword(password: string): Promise<boolean>;
  getBackupCodes(): Promise<SafeBackupCode[]>;
  saveBackupCodes(codes: string[]): Promise<void>;
  verifyBackupCode(code: string): Promise<boolean>;
  useBackupCode(code: string): Promise<void>;
  setup2FA(): Promise<{ secret: string; qrCode: string }>;
  verify2FA(token: string): Promise<boolean>;
  check2FA(token: string): Promise<boolean>;
  is2FAEnabled(): Promise<boolean>;
  disable2FA(): Promise<void>;
  createNote(
    title: string,
    text: string,
    password: string,
    attachments?: string,
    method?: string,
    notePassword?: string,
  ): Promise<string>;
  getAllNotes(): Promise<SafeNote[]>;
  getNote(id: string): Promise<SafeNote | null>;
  /** A desktop host doesn't tell. */
  getCondition?(): Promise<FileCondition>;
  /** Throws on a wrong password or damaged data. */
  decryptNote(note: EncryptedBlob | SafeNote, password: string): Promise<string>;
  updateNote(
    id: string,
    title: string,
    text: string,
    password: string,
    attachments?: string,
    method?: string,
    notePassword?: string,
  ): Promise<void>;
  updateSafeNote(id: string, patch: Partial<SafeNote> & { encryptedContent?: string }): Promise<void>;
  deleteNote(id: string): Promise<boolean>;
  resetSafe(): Promise<void>;
  encryptAttachment(base64: string, password: string, method?: string): Promise<EncryptedBlob>;
  decryptAttachment(blob: EncryptedBlob, password: string): Promise<string>;
  writeAttachmentFile(text: string, fileName: string): Promise<string>;
  readAttachmentFile(path: string): Promise<string>;
  deleteAttachmentFile(path: string): Promise<boolean>;
  getAttachmentFileSize(path: string): Promise<number>;
  cleanupOrphanedAttachments(): Promise<OkResult<{ removed: string[] }>>;
  writeTempFile(fileName: string, base64: string): Promise<string>;
  readFileAsBase64(path: string): Promise<string>;
  deleteTempFile(path: string): Promise<void>;
  encryptNotePassword(notePassword: string, safePassword: string): Promise<EncryptedBlob>;
  decryptNotePassword(blob: EncryptedBlob, safePassword: string): Promise<string>;
  verifyNotePassword(noteId: string, notePassword: string, safePassword: string): Promise<boolean>;
  processLargeWhatsAppZip(
    path: string,
    options?: unknown,
  ): Promise<SuccessResult<{ counts: ChatArchiveCounts }>>;
  extractLargeWhatsAppZip(
    path: string,
    selection: unknown,
    options?: unknown,
  ): Promise<SuccessResult<{ result: ChatArchiveContent }>>;
  onWhatsAppExtractProgress(
    callback: (progress: { processed: number; total: number; percentage: number }) => void,
  ): Unsubscribe;
  selectLargeFile(): Promise<LargeFileSelection>;
  biometricStatus(): Promise<SafeBiometricStatus>;
  biometricEnable(password: string): Promise<OkResult>;
  biometricGetPassword(): Promise<BiometricSecret>;
  biometricDisable(): Promise<OkResult>;
  noteBiometricStatus(noteId: string): Promise<SafeBiometricStatus>;
  noteBiometricEnable(noteId: string, notePassword: string): Promise<OkResult>;
  noteBiometricGetPassword(noteId: string): Promise<BiometricSecret>;
  noteBiometricDisable(noteId: string): Promise<OkResult>;
  /** Desktop host only. */
  getNotes?(): Promise<unknown[]>;
  /** Desktop host only. */
  getChats?(): Promise<unknown[]>;
}
