import { type FormEvent, useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { DESKTOP_BACKUP, DESKTOP_BACKUP_TEXTS } from "#/bridge/backup/desktopBackup";
import type { BackupMetadata, BackupProgressEvent } from "#/bridge/contract/backup";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { FieldError, PasswordField } from "#/ui/fields";
import { ProgressBar } from "#/ui/ProgressBar";
import { LOCK_SCREEN_TEXTS } from "../lockScreenTexts";
import { BACKUP_IMPORT_TEXTS } from "./backupImportTexts";

const RESTART_SECONDS = 3;

interface BackupImportDialogProps {
  filePath: string;
  /** Only a desktop host can tell before the password is known. */
  metadata?: BackupMetadata;
  onClose: () => void;
}

export function BackupImportDialog({ filePath, metadata, onClose }: BackupImportDialogProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, BACKUP_IMPORT_TEXTS);
  const [password, setPassword] = useState("");
  const [error, setError] = useState("");
  const [isImporting, setIsImporting] = useState(false);
  const [secondsLeft, setSecondsLeft] = useState<number | null>(null);
  const [progress, setProgress] = useState<BackupProgressEvent | null>(null);
  const passwordField = useRef<HTMLInputElement>(null);

  useEffect(
    () =>
      api().events.onBackupProgress((event) => {
        if (event.type === "import") setProgress(event);
      }),
    [],
  );

  const restore = async (event: FormEvent) => {
    event.preventDefault();
    if (!password || isImporting) return;
    setIsImporting(true);
    setError("");
    setProgress(null);
    try {
      const answer = await api().backup.restoreWithPassword(filePath, password);
      if (answer?.success) {
        restartSoon(setSecondsLeft);
      } else {
        const explained: Partial<Record<string, string>> = {
          "Invalid password": texts.invalidPassword,
          [DESKTOP_BACKUP]: pick(lang, DESKTOP_BACKUP_TEXTS),
        };
        const reason = answer?.error || texts.error;
        setError(explained[reason] ?? reason);
      }
    } catch (thrown) {
      setError((thrown as Error | undefined)?.message || texts.error);
    }
    setIsImporting(false);
  };

  if (secondsLeft !== null) {
    return (
      <Dialog title={texts.importTitle} className="text-center">
        <p className="mt-4 text-figure text-success" aria-hidden="true">
          ✓
        </p>
        <div role="status">
          <p className="mt-2 font-semibold">{texts.success}</p>
          <p className="mt-4 text-text-secondary">{texts.restarting}</p>
        </div>
        <p role="timer" className="animate-pulse text-page font-bold tabular-nums">
          {secondsLeft}
        </p>
      </Dialog>
    );
  }

  return (
    <Dialog title={texts.importTitle} firstFocus={passwordField}>
      <form onSubmit={(event) => void restore(event)} className="mt-4 flex flex-col gap-4">
        {metadata && <BackupDetails metadata={metadata} />}
        <p className="text-text-secondary">{texts.enterPassword}</p>
        <PasswordField
          ref={passwordField}
          label={texts.passwordPlaceholder}
          revealLabel={pick(lang, LOCK_SCREEN_TEXTS).showPassword}
          autoComplete="off"
          value={password}
          disabled={isImporting}
          onChange={(event) => setPassword(event.target.value)}
        />
        {!isImporting && <p className="text-label">⚠️ {texts.warning}</p>}
        {isImporting && progress && <ImportProgress progress={progress} />}
        <FieldError text={error} />
        <Button type="submit" disabled={isImporting || !password}>
          {isImporting ? "..." : texts.confirm}
        </Button>
        <Button look="quiet" onClick={onClose}>
          {texts.cancel}
        </Button>
      </form>
    </Dialog>
  );
}

/** Counts down to the start on the restored data. It goes on when the dialog has been closed meanwhile. */
function restartSoon(show: (seconds: number) => void): void {
  let seconds = RESTART_SECONDS;
  show(seconds);
  setInterval(() => {
    seconds -= 1;
    if (seconds > 0) show(seconds);
    else location.reload();
  }, 1000);
}

function BackupDetails({ metadata }: { metadata: BackupMetadata }) {
  const { lang } = useLanguage();
  const texts = pick(lang, BACKUP_IMPORT_TEXTS);
  const rows = [
    [texts.createdAt, new Date(metadata.createdAt).toLocaleString()],
    [texts.appVersion, metadata.appVersion || "N/A"],
    ...(metadata.mediaCount === undefined ? [] : [[texts.mediaFiles, metadata.mediaCount]]),
  ] as const;
  return (
    <div className="rounded-control bg-field p-4 text-label">
      <p className="mb-2 font-semibold">{texts.metadata}:</p>
      <dl className="flex flex-col gap-1">
        {rows.map(([name, value]) => (
          <div key={name} className="flex justify-between gap-4">
            <dt className="text-text-secondary">{name}:</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}

function ImportProgress({ progress }: { progress: BackupProgressEvent }) {
  const { phases } = pick(useLanguage().lang, BACKUP_IMPORT_TEXTS);
  const percent = Math.round(progress.percent);
  const phase = phases[progress.phase] ?? progress.phase;
  return (
    <div>
      <p className="mb-2 flex justify-between text-label text-text-secondary">
        <span>{phase}</span>
        <span className="tabular-nums">{percent}%</span>
      </p>
      <ProgressBar percent={percent} label={phase} />
    </div>
  );
}
