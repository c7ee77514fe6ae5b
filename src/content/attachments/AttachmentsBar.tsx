import type { ChangeEvent } from "react";
import type { Confirm } from "#/frame/confirm/context";
import { useLanguage } from "#/i18n/context";
import type { EntryMediaItem } from "#/journal/entry";
import { Button } from "#/ui/Button";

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

/** Floats at the bottom of the journal page: pictures, recordings, and what is attached already. */
export function AttachmentsBar(props: AttachmentsBarProps) {
  const { t } = useLanguage();
  return (
    <section className="flex flex-wrap items-center gap-3" aria-label={t("journal.attachments")}>
      {props.media.map(({ path, name, type }) =>
        type === "image" ? (
          <img key={path} src={props.mediaPreviews[path]} alt={name} className="size-16 object-cover" />
        ) : (
          <span key={path}>{name}</span>
        ),
      )}
      <input
        type="file"
        accept="image/*"
        aria-label={t("journal.attachments")}
        disabled={props.disabled}
        onChange={props.onImageChange}
      />
      {props.recording ? (
        <Button onClick={props.onStopRecording}>{t("journal.record.stop")}</Button>
      ) : (
        <Button disabled={props.disabled || props.recordingLoading} onClick={props.onStartRecording}>
          {t("journal.record.start")}
        </Button>
      )}
    </section>
  );
}
