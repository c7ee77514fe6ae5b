import type { ChangeEvent } from "react";
import type { Confirm } from "#/frame/confirm/context";
import type { EntryMediaItem } from "#/journal/entry";

/** What the attachments bar and its parts are told. */
export interface AttachmentsBarProps {
  media: readonly EntryMediaItem[];
  /** A displayable address for each media path. */
  mediaPreviews: Partial<Record<string, string>>;
  onImageChange: (event: ChangeEvent<HTMLInputElement>) => void;
  onDeleteAttachment: (path: string, index: number) => void | Promise<void>;
  /** Shows a picture full screen. */
  onImagePreview: (address: string) => void;
  /** "media:<path>" when an attachment is the entry's cover. */
  coverImage: string | null | undefined;
  onToggleCover?: (path: string) => void;
  recording: boolean;
  recordingLoading: boolean;
  recordingPaused: boolean;
  recordingSeconds: number;
  onStartRecording: () => void;
  onStopRecording: () => void;
  onPauseRecording: () => void;
  onResumeRecording: () => void;
  onCancelRecording: () => void;
  /** A file is being stored. */
  uploading: boolean;
  disabled?: boolean;
  /** A press on something that a read-only entry doesn't allow. */
  onDisabledClick?: () => void;
  confirmDelete?: Confirm;
}
