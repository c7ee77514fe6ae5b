import type { NavigateOptions } from "react-router";
import type { Confirm } from "#/frame/confirm/context";
import type { MicrophoneRecording } from "#/platform/microphone";
import type { SettingsRecord } from "#/settings/record";
import type { SettingsPatch } from "#/settings/updateSettings";
import type { EntriesList } from "../../entries/entriesList";
import type { CaretPlace } from "../caretPlace";
import type { createAttachments } from "./attachments";
import type { Opening, PageView } from "./opening";
import type { EntrySaves } from "./entryKind";

/** The entry on which somebody wrote when the journal was locked. */
export interface InterruptedWriting {
  entryId: string;
  caret?: CaretPlace;
}

/** What the page needs of the application around it. */
export interface PageWorld {
  entries: EntriesList;
  saves: EntrySaves;
  readSettings: () => Promise<SettingsRecord>;
  updateSettings: (patch: SettingsPatch) => Promise<SettingsRecord>;
  go: (path: string, options?: NavigateOptions) => void;
  /** Replaces the address of what is on the page. False when the user has gone elsewhere by now. */
  replaceAddress: (path: string) => boolean;
  /** Notes in the browser's history which new entry was begun here. */
  markAddress: (entryId: string | undefined) => void;
  alert: (text: string) => void;
  /** A question that everything waits for, a lock too. */
  insist: (text: string) => boolean;
  /** The one on the screen now. */
  language: () => string;
  confirm: Confirm;
  stopPlayer: () => void;
  /** Where the caret stands; `evenLeft` also after the focus has gone elsewhere. */
  findCaret: (evenLeft?: boolean) => CaretPlace | undefined;
  /** The browser's address still leads to this entry: the page closes because the journal does. */
  isAddressOf: (entryId: string) => boolean;
  /** Outlives the page. */
  interrupted: { current?: InterruptedWriting };
  openMicrophone?: () => Promise<MicrophoneRecording>;
}

export interface PageContext {
  world: PageWorld;
  attachments: ReturnType<typeof createAttachments>;
  set: (opening: Opening, patch: Partial<PageView>) => void;
  /** Still the entry on the page. */
  isOpen: (opening: Opening) => boolean;
  /** Fills the page anew, at the address where it is. */
  startAfresh: () => void;
  hideQuestion: () => void;
}
