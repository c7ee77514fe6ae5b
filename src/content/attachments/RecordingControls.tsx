import { LoaderCircle, Mic, Pause, Play, Square, X } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { formatMinutesSeconds } from "../player/times";
import type { AttachmentsBarProps } from "./barProps";
import { BarButton } from "./BarButton";

type RecordingControlsProps = Pick<
  AttachmentsBarProps,
  | "recording"
  | "recordingLoading"
  | "recordingPaused"
  | "recordingSeconds"
  | "onStopRecording"
  | "onPauseRecording"
  | "onResumeRecording"
  | "onCancelRecording"
> & { onStart: () => void; isDimmed: boolean };

/** A microphone; once it runs, its clock and what can be done with the recording. */
export function RecordingControls(props: RecordingControlsProps) {
  const { t } = useLanguage();
  const { recordingPaused: isPaused } = props;
  if (!props.recording && props.recordingLoading)
    return (
      <span role="status" aria-label={t("journal.record.start")} className="grid size-11 place-items-center">
        <LoaderCircle className="size-5 animate-spin text-text-tertiary" aria-hidden />
      </span>
    );
  if (!props.recording)
    return (
      <BarButton title={t("journal.record.start")} onClick={props.onStart} isDimmed={props.isDimmed}>
        <Mic className="size-5" aria-hidden />
      </BarButton>
    );
  return (
    <>
      <span
        role="timer"
        className={classNames(
          "flex items-center gap-2 px-2 text-label font-semibold tabular-nums",
          isPaused ? "text-warning" : "text-danger",
        )}
      >
        <span className={classNames("size-2 rounded-full bg-current", !isPaused && "animate-pulse")} />
        {formatMinutesSeconds(props.recordingSeconds)}
      </span>
      {isPaused ? (
        <BarButton title={t("journal.record.resume")} onClick={props.onResumeRecording} tone="go">
          <Play className="size-5" aria-hidden />
        </BarButton>
      ) : (
        <BarButton title={t("journal.record.pause")} onClick={props.onPauseRecording}>
          <Pause className="size-5" aria-hidden />
        </BarButton>
      )}
      <BarButton title={t("journal.record.stop")} onClick={props.onStopRecording} tone="stop">
        <Square className="size-5 fill-current" aria-hidden />
      </BarButton>
      <BarButton title={t("journal.record.cancel")} onClick={props.onCancelRecording}>
        <X className="size-5" aria-hidden />
      </BarButton>
    </>
  );
}
