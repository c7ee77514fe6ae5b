import { ArrowLeft, Check, Download, FolderOpen, RefreshCw, ShieldAlert } from "lucide-react";
import type { ReactNode } from "react";
import { buildSetting } from "#/lib/env";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import { ProgressBar } from "#/ui/ProgressBar";
import { fill } from "#/lib/text";
import type { UPDATE_TEXTS } from "../updateTexts";
import { useUpdateTexts } from "../useUpdateTexts";
import { Course } from "./Course";
import { formatMegabytes, formatRemaining, formatSpeed } from "./format";

interface UpdateDownloadOverlayProps {
  currentVersion: string;
  newVersion: string;
  /** Percent. */
  downloadProgress: number;
  /** Bytes per second. */
  downloadSpeed: number;
  bytesDownloaded: number;
  totalBytes: number;
  /** Seconds. */
  timeRemaining?: number;
  platform: "mac" | "win";
  isComplete?: boolean;
  /** What arrived can't be trusted to install itself. */
  signatureError?: boolean;
  onShowInFinder?: () => void;
  onInstall?: () => void;
  /** Leads back to the gate, and to the page where people fetch a version themselves, if there is one. */
  onFetchByHand?: () => void;
}

/** The whole window while the desktop host fetches an update that can't wait. */
export function UpdateDownloadOverlay(props: UpdateDownloadOverlayProps) {
  const { currentVersion, newVersion, isComplete = false, signatureError = false } = props;
  const texts = useUpdateTexts();
  const title = headingOf(texts, isComplete, signatureError);
  return (
    <Dialog
      label={title}
      layer={LAYERS.updateDownload}
      backdropClassName="bg-linear-to-br from-purple-950 via-purple-900 to-pink-900"
      width="xl"
      className="flex flex-col items-center gap-5 text-center"
    >
      <span className="grid size-20 animate-rise place-items-center rounded-full bg-accent text-on-accent">
        <StateIcon isComplete={isComplete} signatureError={signatureError} />
      </span>
      <h1 aria-live="polite">{title}</h1>
      <p className="text-text-secondary">
        {texts.version} {currentVersion} →{" "}
        <strong className="text-[color-mix(in_srgb,var(--success)_70%,var(--text-primary))]">
          {newVersion}
        </strong>
      </p>
      {isComplete ? <NextStep {...props} /> : <Progress {...props} />}
    </Dialog>
  );
}

function headingOf(texts: typeof UPDATE_TEXTS.de, isComplete: boolean, signatureError: boolean): string {
  if (signatureError) return texts.badSignature;
  return isComplete ? `✨ ${texts.complete}` : `🔄 ${texts.downloading}`;
}

function StateIcon({ isComplete, signatureError }: { isComplete: boolean; signatureError: boolean }) {
  const Icon = signatureError ? ShieldAlert : isComplete ? Check : Download;
  return <Icon className="size-10" aria-hidden="true" />;
}

function Progress(props: UpdateDownloadOverlayProps) {
  const texts = useUpdateTexts();
  const percent = `${props.downloadProgress.toFixed(0)}%`;
  return (
    <>
      <div className="flex w-full items-center gap-3">
        <ProgressBar percent={props.downloadProgress} label={texts.downloading} />
        <span className="w-12 text-right font-semibold tabular-nums">{percent}</span>
      </div>
      <Course percent={props.downloadProgress} />
      <dl className="grid w-full gap-3 sm:grid-cols-3">
        <Tile
          label={texts.downloaded}
          value={formatMegabytes(props.bytesDownloaded)}
          caption={fill(texts.ofTotal, { total: formatMegabytes(props.totalBytes) })}
        />
        <Tile label={texts.speed} value={formatSpeed(props.downloadSpeed)} caption={texts.speedHint} />
        <Tile
          label={texts.remaining}
          value={formatRemaining(texts, props.timeRemaining)}
          caption={texts.remainingHint}
        />
      </dl>
      <p className="text-small text-text-tertiary">{texts.pleaseWait}</p>
    </>
  );
}

function Tile({ label, value, caption }: { label: string; value: string; caption: string }) {
  return (
    <div className="flex flex-col rounded-control border border-line bg-field px-3 py-2">
      <dt className="text-small text-text-tertiary">{label}</dt>
      <dd className="font-semibold tabular-nums">{value}</dd>
      <dd className="text-small text-text-tertiary">{caption}</dd>
    </div>
  );
}

function NextStep(props: UpdateDownloadOverlayProps) {
  const { platform, signatureError, onShowInFinder, onInstall, onFetchByHand } = props;
  const texts = useUpdateTexts();
  const hasReleasesPage = buildSetting("RELEASES_PAGE") !== "";
  const FetchIcon = hasReleasesPage ? Download : ArrowLeft;
  return (
    <>
      {signatureError && <p className="text-text-secondary">{texts.badSignatureHint}</p>}
      {platform === "mac" && onShowInFinder && (
        <StepButton onClick={onShowInFinder} icon={<FolderOpen className="size-5" aria-hidden="true" />}>
          {texts.showInFinder}
        </StepButton>
      )}
      {platform === "win" && signatureError && onFetchByHand && (
        <StepButton onClick={onFetchByHand} icon={<FetchIcon className="size-5" aria-hidden="true" />}>
          {hasReleasesPage ? texts.fetchByHand : texts.back}
        </StepButton>
      )}
      {platform === "win" && !signatureError && onInstall && (
        <StepButton onClick={onInstall} icon={<RefreshCw className="size-5" aria-hidden="true" />}>
          {texts.install}
        </StepButton>
      )}
    </>
  );
}

function StepButton({ onClick, icon, children }: { onClick: () => void; icon: ReactNode; children: string }) {
  return (
    <Button onClick={onClick} className="w-full">
      {icon}
      {children}
    </Button>
  );
}
