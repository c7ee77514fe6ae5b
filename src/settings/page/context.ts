import type { LanguageCode } from "#/lib/text";
import type { SettingsRecord } from "../record";
import { createRequiredContext } from "#/lib/createRequiredContext";
import type { SettingsTexts } from "../texts/en";
import type { ShownSettings } from "./pageSettings";
import type { PageTexts } from "./pageTexts";

export type CategoryId =
  | "appmode"
  | "typography"
  | "themes"
  | "quillaby"
  | "spotify"
  | "soundcloud"
  | "youtubemusic"
  | "tags"
  | "experiments"
  | "notifications"
  | "security"
  | "backup"
  | "googledrive"
  | "icloud"
  | "about";

export type MessageType = "success" | "info" | "error";

export interface StorageStats {
  dbSizeBytes: number;
  mediaFileCount: number;
  mediaSizeBytes: number;
}

/** The dialogs of the page; they stand over the list and over an open window. */
export type PageDialog =
  | { kind: "changePassword" }
  | { kind: "biometrics" }
  | { kind: "deleteAll" }
  | { kind: "account" }
  | { kind: "import"; filePath: string }
  /** A mobile export asks for its file only once the password is right. */
  | { kind: "export"; filePath?: string; isMobile: boolean };

/** What every row of the settings page can reach. */
export interface SettingsPageValue {
  lang: LanguageCode;
  texts: SettingsTexts;
  pageTexts: PageTexts;
  settings: ShownSettings;
  saveSettingsPatch: (patch: SettingsRecord) => Promise<boolean>;
  quotesText: string;
  editQuotes: (text: string) => void;
  saveQuotes: () => Promise<boolean>;
  /** Waits for every change of the page, also for quotes that are being edited. */
  finishSaving: () => Promise<void>;
  /** Other data take the place of the journal's: nothing that is being edited here may be written over them. */
  forgetEdits: () => void;
  showPageMessage: (text: string, type?: MessageType) => void;
  /** A change didn't reach the device's storage. */
  sayNotSaved: () => void;
  openCategory: (id: CategoryId | null) => void;
  openDialog: (dialog: PageDialog | null) => void;
  hasPassword: boolean;
  hasPatternLock: boolean;
  /** Asks again which locks there are. */
  refreshLocks: () => Promise<void>;
  version: string;
  stats: StorageStats | null;
  refreshStorageStats: () => Promise<void>;
}

export const [SettingsPageContext, useSettingsPage] = createRequiredContext<SettingsPageValue>(
  "useSettingsPage must be used within the settings page",
);
