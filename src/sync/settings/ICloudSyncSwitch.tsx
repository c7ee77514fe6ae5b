import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon } from "#/lib/text";
import { Button } from "#/ui/Button";
import { SwitchRow } from "#/ui/SwitchRow";
import type { ICloudSyncStatus } from "../icloud/engine";
import { formatTime } from "./formats";
import type { ICloud } from "./icloud";
import { SyncIcon, Waiting } from "./panelParts";
import { errorText, type ICLOUD_PANEL_TEXTS } from "./panelTexts";

interface ICloudSyncSwitchProps {
  icloud: ICloud;
  status: ICloudSyncStatus;
  texts: (typeof ICLOUD_PANEL_TEXTS)["en"];
  isDisabled: boolean;
}

/** Switches the sync on and off, and tells how it fares. */
export function ICloudSyncSwitch({ icloud, status, texts, isDisabled }: ICloudSyncSwitchProps) {
  const { lang } = useLanguage();
  const { isEnablingSync, isSyncing } = useStore(icloud.state);
  const { enabled, lastSyncAt, error } = status;
  const syncing = status.syncing || isSyncing;
  return (
    <div className="flex flex-col gap-3 rounded-control bg-field p-4">
      {isEnablingSync ? (
        <Waiting>{texts.enablingSync}</Waiting>
      ) : (
        <SwitchRow
          name={texts.activeSync}
          hint={texts.activeSyncDesc}
          checked={enabled}
          disabled={isDisabled}
          onChange={icloud.switchSync}
        />
      )}
      {enabled && (
        <>
          <div className="flex flex-wrap items-center justify-between gap-3">
            <p role="status" className="min-w-0 grow basis-40 text-label text-text-secondary">
              {syncing
                ? texts.syncingNow
                : `${texts.lastAutoSync}${colon(lang)} ${formatTime(lang, lastSyncAt)}`}
              {error && <span className="text-danger"> · {errorText(lang, error)}</span>}
            </p>
            <Button look="quiet" disabled={syncing} onClick={() => void icloud.syncNow()}>
              <SyncIcon isBusy={syncing} />
              {texts.syncNow}
            </Button>
          </div>
          {error === "PASSWORD_MISMATCH" && (
            <p className="text-label text-text-secondary">{texts.passwordChanged}</p>
          )}
          <div className="text-small text-text-secondary">
            <p>{texts.syncNote}</p>
            <p>{texts.trashNote}</p>
          </div>
        </>
      )}
    </div>
  );
}
