import type { PlaceRecord } from "#/content/place";
import type { BackupProgressEvent } from "./backup";
import type { OkResult, Subscribe, Unsubscribe } from "./results";
import type { NotificationAction } from "./services";

export interface UpdateProgress {
  percent: number;
  transferred: number;
  total: number;
  bytesPerSecond: number;
}

/** On a phone, events that only a desktop host sends never fire. */
export interface EventsBridge {
  onLocked: Subscribe;
  onBackupProgress: Subscribe<BackupProgressEvent>;
  offBackupProgress(): void;
  onGDriveProgress: Subscribe<BackupProgressEvent>;
  offGDriveProgress(): void;
  onICloudProgress: Subscribe<BackupProgressEvent>;
  offICloudProgress(): void;

  onBlur: Subscribe;
  onFocus: Subscribe;
  onNotificationAction: Subscribe<NotificationAction>;
  onTrayAction: Subscribe<{ route?: string }>;
  onCheckEveningFields: Subscribe;
  onTriggerSave: Subscribe;

  onUpdateChecking: Subscribe;
  onUpdateAvailable: Subscribe<{ version: string }>;
  onUpdateNotAvailable: Subscribe;
  onUpdateDownloadProgress: Subscribe<UpdateProgress>;
  onUpdateDownloaded: Subscribe<{ version: string }>;
  onUpdateError: Subscribe<{ message: string }>;
  onUpdateStatus: Subscribe<{ phase: string }>;
}

export interface UpdateCheck {
  ok?: boolean;
  error?: string;
  updateInfo?: { version?: string; [field: string]: unknown };
  noUpdate?: boolean;
  signatureError?: boolean;
}

/** Desktop host only; on a phone every call answers the empty record or nothing. */
export interface UpdaterBridge {
  check(): Promise<UpdateCheck>;
  download(): Promise<{ ok?: boolean; error?: string; signatureError?: boolean } | undefined>;
  install(): Promise<unknown>;
  openDownload(): Promise<unknown>;
  setPrerelease(allow: boolean): Promise<unknown>;
  getReleaseNotes(version: string): Promise<{ ok?: boolean; error?: string; body?: string; name?: string }>;
}

export interface VersionInfo {
  isCritical?: boolean;
  /** Shown as it is. */
  deprecationReason?: string;
}

export interface VersionNotice {
  remainingLogins?: number;
  currentVersion?: string;
  latestVersion?: string;
  versionInfo?: VersionInfo;
}

export interface DevVersionConfig {
  /** YYYY-MM-DD */
  devBuildDeadline?: string;
  devBuildDeadlineEnabled?: boolean;
  devBuildExpiryDays?: number;
}

/** Desktop host only. */
export interface VersionBridge {
  getDevVersionConfig(): Promise<{ ok?: boolean; error?: string } & DevVersionConfig>;
  onExpiring(callback: (notice: VersionNotice) => void): Unsubscribe;
  onExpired(callback: (notice: VersionNotice) => void): Unsubscribe;
  onDeprecated(callback: (notice: VersionNotice) => void): Unsubscribe;
}

export interface TraySettings {
  enabled: boolean;
  minimizeToTray: boolean;
  showUnreadBadge: boolean;
}

/** Namespaces of the desktop host that a phone lacks, or an older host; there a stub answers for them. */
export interface HostOnlyBridge {
  updater: UpdaterBridge;
  version: VersionBridge;
  tray: {
    getSettings(): Promise<Partial<TraySettings>>;
    updateSettings(patch: Partial<TraySettings>): Promise<unknown>;
    updateUnreadCount(count: number): Promise<unknown>;
  };
  database: {
    getStats(): Promise<{ entries?: number; safeNotes?: number; dbSize?: number }>;
    cleanupSafe(): Promise<{ deleted: number } | undefined>;
    vacuum(): Promise<unknown>;
  };
  dialog: { setOpen(open: boolean): Promise<unknown> };
  location: { reverseGeocode(latitude: number, longitude: number): Promise<PlaceRecord | null | undefined> };
  recording: { setActive(active: boolean): Promise<unknown> };
  shell: { openPath(path: string): Promise<unknown> };
  time: { getServerTime(): Promise<{ month?: number; day?: number } | null> };
  /** Deletes every journal record. On a phone this is no function: test before calling. */
  resetJournal(): Promise<OkResult>;
}
