import { RECORDER_AT_REST } from "#/content/recorder/recorder";
import type { JournalPageState, PageDialogs, RecordingState } from "../types";
import type { createPreviews } from "./previews";
import type { EntrySheet } from "./sheet";

/** What the page shows around the entry's own text. It starts afresh with every turn. */
export interface PageView
  extends
    PageDialogs,
    RecordingState,
    Pick<
      JournalPageState,
      | "caret"
      | "loadState"
      | "gratitudeLocked"
      | "freeTextLocked"
      | "hasSavedContent"
      | "titleRequiredError"
      | "saveButtonState"
      | "mediaPreviews"
      | "uploading"
      | "pendingNavigationPath"
      | "pendingCalendarTarget"
    > {
  hasChosenForm: boolean;
}

/** An entry on the page, from one turn to the next. What comes late finds only its own opening. */
export interface Opening {
  turn: number;
  /** Absent until the entry can be filled in. */
  sheet?: EntrySheet;
  view: PageView;
  previews: ReturnType<typeof createPreviews>;
}

export const blankView = (): PageView => ({
  ...RECORDER_AT_REST,
  loadState: "loading",
  gratitudeLocked: false,
  freeTextLocked: false,
  hasSavedContent: false,
  hasChosenForm: false,
  titleRequiredError: false,
  saveButtonState: "idle",
  mediaPreviews: {},
  uploading: false,
  pendingNavigationPath: null,
  pendingCalendarTarget: null,
  unsavedDialogOpen: false,
  autoTitleDialogOpen: false,
  firstReflectionPromptOpen: false,
  dailyReminderPromptOpen: false,
  eveningReminderPromptOpen: false,
  hideQuestionDialogOpen: false,
  homeLocationPromptOpen: false,
  photoLocationPromptOpen: false,
  photoLocation: null,
  datePickerOpen: false,
  datePickerMonth: new Date(),
  imagePreviewUrl: null,
  spotifyPickerOpen: false,
  soundcloudPickerOpen: false,
  youtubeMusicPickerOpen: false,
});
