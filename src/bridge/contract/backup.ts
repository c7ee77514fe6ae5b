import type { SuccessResult, Unsubscribe } from "./results";

export interface BackupProgressEvent {
  phase: string;
  /** 0 to 100. */
  percent: number;
  type: "export" | "import" | "upload" | "download";
}

export interface BackupMetadata {
  version: number;
  appVersion: string;
  createdAt: string;
  entryCount?: number;
  mediaCount?: number;
}

/** Local-storage keys with their values as stored. */
export type StoredTexts = Record<string, string>;

export type ChosenBackup =
  | { success: true; filePath: string; needsPassword: boolean; metadata?: BackupMetadata }
  | { success: false; canceled: true; error?: undefined }
  | { success: false; canceled?: undefined; error: string };

export type RestoreResult = SuccessResult<{ metadata?: BackupMetadata; localStorageData?: StoredTexts }>;

export interface BackupBridge {
  export(): Promise<ChosenBackup>;
  createWithPassword(
    filePath: string,
    password: string,
    extra?: StoredTexts,
  ): Promise<SuccessResult<{ metadata: BackupMetadata }>>;
  createMobileWithPassword(
    filePath: string,
    password: string,
  ): Promise<SuccessResult<{ metadata: BackupMetadata }>>;
  import(): Promise<ChosenBackup>;
  verifyPassword(filePath: string, password: string): Promise<SuccessResult<{ metadata: BackupMetadata }>>;
  restoreWithPassword(filePath: string, password: string): Promise<RestoreResult>;
  onRestoreLocalStorage(callback: (data: StoredTexts) => void): Unsubscribe;
  getBackupKeys(): string[];
}

export interface CloudBackupInfo {
  id: string;
  name: string;
  modifiedTime: string;
  /** Bytes. */
  size: number;
  /** The cloud hasn't brought the file onto this device yet. */
  placeholder?: boolean;
}

export interface DriveConnectionStatus {
  connected: boolean;
  email?: string;
  name?: string;
  folderId?: string;
  folderName?: string;
  lastSync?: string;
}

export interface DriveBridge {
  hasConnection(): Promise<boolean>;
  getStatus(): Promise<DriveConnectionStatus>;
  loadConnection(password?: string): Promise<SuccessResult<{ status: DriveConnectionStatus }>>;
  connect(): Promise<SuccessResult<{ email?: string }>>;
  saveConnection(password?: string): Promise<SuccessResult<{ status: DriveConnectionStatus }>>;
  disconnect(): Promise<SuccessResult>;
  findOrCreateFolder(name?: string): Promise<SuccessResult<{ folderId: string }>>;
  listBackups(folderId: string): Promise<CloudBackupInfo[]>;
  uploadBackup(
    folderId: string,
    fileName: string,
    password: string,
    extra?: StoredTexts,
  ): Promise<SuccessResult<{ fileId: string }>>;
  downloadBackup(
    fileId: string,
    password: string,
  ): Promise<SuccessResult<{ localStorageData?: StoredTexts }>>;
  deleteBackup(fileId: string): Promise<boolean>;
  getQuota(): Promise<{ used: number; total: number } | null>;
}

export interface ICloudAvailability {
  available: boolean;
  containerReady: boolean;
  reason?: "container_missing" | "icloud_drive_off" | "unsupported_platform" | "no_access";
  lastSync?: string;
}

export interface SyncFileInfo {
  id?: string;
  name: string;
  /** Changes whenever the file changes. */
  modifiedTime: string;
}

export interface ICloudBridge {
  getStatus(): Promise<ICloudAvailability>;
  listBackups(): Promise<CloudBackupInfo[]>;
  uploadBackup(
    fileName: string,
    password: string,
    extra?: StoredTexts,
  ): Promise<SuccessResult<{ fileId: string }>>;
  downloadBackup(
    fileName: string,
    password: string,
  ): Promise<SuccessResult<{ localStorageData?: StoredTexts }>>;
  deleteBackup(fileName: string): Promise<boolean>;
  syncList(): Promise<SyncFileInfo[]>;
  /** Base64 of the file, null when it is missing or can't be read. */
  syncRead(name: string): Promise<string | null>;
  syncWrite(name: string, base64: string): Promise<boolean>;
  syncDelete(name: string): Promise<boolean>;
}
