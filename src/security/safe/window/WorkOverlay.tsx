import { LockKeyhole } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, fill } from "#/lib/text";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { ProgressBar } from "#/ui/ProgressBar";
import { formatRemainingTime, megabytes, percentOf } from "./byteProgress";
import { useSafeWindow } from "./context";
import type { Work } from "./notesWindow";
import { useSafeTexts } from "./safeTexts";

function useStatus({ kind, at }: Work): string {
  const texts = useSafeTexts();
  if (!at) return kind === "opening" ? texts.decrypting : texts.encrypting;
  const text =
    kind === "opening"
      ? texts.decryptingAttachment
      : at.again
        ? texts.encryptingAgain
        : texts.encryptingAttachment;
  return fill(text, { i: at.number, n: at.count, name: at.name });
}

/** Covers the window while a note is opened or saved. */
export function WorkOverlay() {
  const { work } = useStore(useSafeWindow().notes.state);
  return work && <WorkDialog work={work} />;
}

function WorkDialog({ work }: { work: Work }) {
  const { lang, t } = useLanguage();
  const texts = useSafeTexts();
  const { notes } = useSafeWindow();
  const status = useStatus(work);
  const { kind, progress, isCancelling } = work;
  const title = kind === "opening" ? texts.opening : texts.saving;
  const percent = percentOf(progress);
  const remaining = formatRemainingTime(progress.remainingSeconds);
  const bytes = fill(texts.bytes, { x: megabytes(progress.processed), y: megabytes(progress.total) });
  return (
    // Most notes are there before anybody could read this.
    <Dialog
      label={title}
      className="text-center"
      backdropClassName="bg-overlay [animation-delay:250ms] [animation-fill-mode:both]"
    >
      <LockKeyhole aria-hidden="true" className="mx-auto size-10 animate-pulse text-accent-text" />
      <h2 className="mt-4">{title}</h2>
      <p className="mt-2 mb-6 line-clamp-2 text-text-secondary wrap-anywhere">{status}</p>
      {progress.total > 0 ? (
        <>
          <ProgressBar percent={percent} label={title} />
          <p className="mt-2 text-small text-text-secondary tabular-nums">
            {kind === "saving" && `${percent}% • `}
            {bytes}
            {remaining && ` • ${t("safe.remaining")}${colon(lang)} ${remaining}`}
          </p>
        </>
      ) : (
        kind === "saving" && <p>{t("safe.pleaseWait")}</p>
      )}
      {kind === "saving" &&
        progress.total > 0 &&
        (isCancelling ? (
          <p className="mt-6 grid min-h-11 place-items-center">{t("safe.canceling")}</p>
        ) : (
          <Button look="quiet" onClick={notes.cancelSave} className="mt-6 w-full">
            {t("safe.cancel")}
          </Button>
        ))}
    </Dialog>
  );
}
