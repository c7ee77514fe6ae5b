import type { VersionInfo } from "#/bridge/contract/host";
import { createStore, type Store } from "#/lib/store";

/** The desktop host says that this version ends. */
export interface VersionExpiryState {
  /** Logins left; with none the gate can't be put off. */
  remainingLogins: number;
  currentVersion: string;
  latestVersion?: string;
  versionInfo?: VersionInfo;
}

/** An update on its way from the gate to the device. */
export interface UpdateDownloadState {
  currentVersion: string;
  newVersion: string;
  /** Whole percent. */
  progress: number;
  bytesDownloaded: number;
  totalBytes: number;
  /** Bytes per second. */
  downloadSpeed: number;
  /** Nothing more will come: the update is here, or its signature was refused. */
  isComplete: boolean;
  signatureError?: boolean;
}

export interface UpdateState {
  versionExpiry?: VersionExpiryState;
  updateDownload?: UpdateDownloadState;
}

export type UpdateStore = Store<UpdateState>;

export const createUpdateState = (): UpdateStore => createStore<UpdateState>({});
