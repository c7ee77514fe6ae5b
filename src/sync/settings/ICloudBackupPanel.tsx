import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { useWindowEvent } from "#/lib/events";
import { useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { getICloudSyncStatus } from "../icloud/icloudSync";
import { BackupList } from "./BackupList";
import { CloudPasswordDialog } from "./CloudPasswordDialog";
import { formatTime } from "./formats";
import { createICloud, isUsable } from "./icloud";
import { ICloudSyncSwitch } from "./ICloudSyncSwitch";
import {
  CloudMessages,
  type CloudPanelProps,
  ConnectionRow,
  PanelIntro,
  RefreshButton,
  Waiting,
} from "./panelParts";
import { ICLOUD_PANEL_TEXTS } from "./panelTexts";

/** The sync between somebody's devices, and encrypted backups in their iCloud. Nothing where there is no iCloud. */
export function ICloudBackupPanel({ lacksPassword, page }: CloudPanelProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, ICLOUD_PANEL_TEXTS);
  const [icloud] = useState(() => createICloud(page));
  const { availability, isRefreshing } = useStore(icloud.state);
  const { backups } = icloud;
  const { error } = useStore(backups.state);
  const [status, setStatus] = useState(getICloudSyncStatus);
  useWindowEvent("quillaby:icloud-sync-status", setStatus);
  useEffect(() => {
    void icloud.open();
    return api().events.onICloudProgress(icloud.backups.showProgress);
  }, [icloud]);

  if (!availability) {
    return (
      <section aria-label="iCloud">
        <PanelIntro desc={texts.desc} texts={texts} lacksPassword={false} />
        <Waiting>{texts.loading}</Waiting>
      </section>
    );
  }
  const { available, reason, lastSync } = availability;
  if (!available && (reason === "unsupported_platform" || reason === "no_access")) return null;
  const canBeUsed = isUsable(availability);
  const whyNot = reason === "container_missing" ? texts.reasonContainer : texts.reasonOff;
  const isLoading = [error, status.error].includes("ICLOUD_NOT_READY");
  return (
    <section aria-label="iCloud" className="flex flex-col gap-4">
      <PanelIntro desc={texts.desc} texts={texts} lacksPassword={lacksPassword} />
      <ConnectionRow
        isOn={canBeUsed}
        name={canBeUsed ? texts.available : texts.notAvailable}
        hint={canBeUsed ? isLoading && texts.reasonLoading : whyNot}
      >
        <RefreshButton texts={texts} isBusy={isRefreshing} onClick={() => void icloud.refresh()} />
      </ConnectionRow>
      <CloudMessages cloud={backups} texts={texts} />
      {error === "PASSWORD_MISMATCH" && (
        <p className="text-label text-text-secondary">{texts.passwordChanged}</p>
      )}
      {canBeUsed && (
        <>
          <ICloudSyncSwitch icloud={icloud} status={status} texts={texts} isDisabled={lacksPassword} />
          <BackupList cloud={backups} texts={texts} lacksPassword={lacksPassword} />
          {lastSync && (
            <p className="text-small text-text-secondary">
              {texts.lastSync}
              {colon(lang)} {formatTime(lang, lastSync)}
            </p>
          )}
        </>
      )}
      <CloudPasswordDialog cloud={backups} texts={texts} />
    </section>
  );
}
