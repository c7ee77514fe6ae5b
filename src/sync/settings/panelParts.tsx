import { RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { BackupProgress } from "#/settings/backup/views";
import { SETTINGS_TEXTS } from "#/settings/texts/settingsTexts";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import type { CloudBackups, PageEdits } from "./cloudBackups";
import { errorText, type PanelTexts } from "./panelTexts";

export interface CloudPanelProps {
  /** The journal has only a pattern: nothing could be encrypted with it. */
  lacksPassword: boolean;
  page: PageEdits;
}

/** Turns while its work is under way. */
export const SyncIcon = ({ isBusy }: { isBusy: boolean }) => (
  <RefreshCw aria-hidden="true" className={classNames("size-4 shrink-0", isBusy && "animate-spin")} />
);

export const Waiting = ({ children }: { children: ReactNode }) => (
  <p role="status" className="flex min-h-11 items-center gap-3 text-label text-text-secondary">
    <SyncIcon isBusy />
    {children}
  </p>
);

interface PanelIntroProps {
  desc: string;
  texts: PanelTexts;
  lacksPassword: boolean;
}

export const PanelIntro = ({ desc, texts, lacksPassword }: PanelIntroProps) => (
  <div className="text-label">
    <p className="text-text-secondary">{desc}</p>
    {lacksPassword && <p className="mt-1 text-warning">⚠ {texts.patternLockRequirement}</p>}
  </div>
);

interface ConnectionRowProps {
  isOn: boolean;
  name: string;
  hint?: string | false;
  /** Its buttons. */
  children: ReactNode;
}

/** Whether the cloud can be reached, with a dot that is lit then. */
export const ConnectionRow = ({ isOn, name, hint, children }: ConnectionRowProps) => (
  <div className="flex flex-wrap items-center gap-x-4 gap-y-3">
    <div className="flex min-w-0 grow basis-40 items-baseline gap-3">
      <span
        aria-hidden="true"
        className={classNames(
          "size-2.5 shrink-0 rounded-full",
          isOn ? "bg-emerald-500 shadow-[0_0_8px_var(--color-emerald-500)]" : "bg-text-tertiary",
        )}
      />
      <div className="min-w-0">
        <p className="font-semibold">{name}</p>
        {hint && <p className="text-label wrap-anywhere text-text-secondary">{hint}</p>}
      </div>
    </div>
    <div className="flex items-center gap-2">{children}</div>
  </div>
);

interface RefreshButtonProps {
  texts: PanelTexts;
  isBusy: boolean;
  onClick: () => void;
}

export const RefreshButton = ({ texts, isBusy, onClick }: RefreshButtonProps) => (
  <Button
    look="plain"
    shape="round"
    aria-label={texts.refreshButton}
    title={texts.refreshButton}
    disabled={isBusy}
    onClick={onClick}
  >
    <SyncIcon isBusy={isBusy} />
  </Button>
);

/** What went wrong, what went well, and how far it is. */
export function CloudMessages({ cloud, texts }: { cloud: CloudBackups; texts: PanelTexts }) {
  const { lang } = useLanguage();
  const { error, isDone, progress } = useStore(cloud.state);
  const phases = { ...pick(lang, SETTINGS_TEXTS).backup.phases, ...texts.phases };
  return (
    <>
      {error && (
        <p role="alert" className="rounded-control border border-danger/60 p-3 text-label text-danger">
          {texts.error}
          {colon(lang)} {errorText(lang, error)}
        </p>
      )}
      {isDone && (
        <p role="status" className="text-label font-semibold text-success">
          {texts.success}
        </p>
      )}
      {progress && (
        <div className="rounded-control bg-field p-4">
          <BackupProgress progress={progress} phases={phases} />
        </div>
      )}
    </>
  );
}
