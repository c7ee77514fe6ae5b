import { Cloud } from "lucide-react";
import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { BackupList } from "./BackupList";
import { CloudPasswordDialog } from "./CloudPasswordDialog";
import { formatTime } from "./formats";
import { createGoogleDrive } from "./googleDrive";
import {
  CloudMessages,
  type CloudPanelProps,
  ConnectionRow,
  PanelIntro,
  RefreshButton,
  SyncIcon,
  Waiting,
} from "./panelParts";
import { GDRIVE_PANEL_TEXTS } from "./panelTexts";

/** Encrypted backups of the whole journal in somebody's own Google Drive. */
export function GoogleDriveBackupPanel({ lacksPassword, page }: CloudPanelProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, GDRIVE_PANEL_TEXTS);
  const [drive] = useState(() => createGoogleDrive(page));
  const { status, isLoading, isConnecting, isRefreshing } = useStore(drive.state);
  const { backups } = drive;
  useEffect(() => {
    void drive.open();
    return api().events.onGDriveProgress(drive.backups.showProgress);
  }, [drive]);

  if (isLoading) {
    return (
      // As high as what follows: nothing below it moves away from a finger.
      <section aria-label="Google Drive" className="flex flex-col gap-4 max-sm:*:last:min-h-20">
        <PanelIntro desc={texts.desc} texts={texts} lacksPassword={false} />
        <Waiting>{texts.loading}</Waiting>
      </section>
    );
  }
  const { connected, email, lastSync } = status;
  return (
    <section aria-label="Google Drive" className="flex flex-col gap-4">
      <PanelIntro desc={texts.desc} texts={texts} lacksPassword={lacksPassword} />
      <ConnectionRow
        isOn={connected}
        name={connected ? texts.connected : texts.notConnected}
        hint={connected ? email : undefined}
      >
        {connected ? (
          <>
            <RefreshButton texts={texts} isBusy={isRefreshing} onClick={() => void drive.refresh()} />
            <Button look="quiet" onClick={() => void drive.disconnect()}>
              {texts.disconnectButton}
            </Button>
          </>
        ) : (
          <Button disabled={isConnecting || lacksPassword} onClick={() => void drive.connect()}>
            {isConnecting ? <SyncIcon isBusy /> : <Cloud aria-hidden="true" className="size-5" />}
            {isConnecting ? texts.connecting : texts.connectButton}
          </Button>
        )}
      </ConnectionRow>
      <CloudMessages cloud={backups} texts={texts} />
      {connected && <BackupList cloud={backups} texts={texts} lacksPassword={lacksPassword} />}
      {connected && lastSync && (
        <p className="text-small text-text-secondary">
          {texts.lastSync}
          {colon(lang)} {formatTime(lang, lastSync)}
        </p>
      )}
      <CloudPasswordDialog cloud={backups} texts={texts} />
    </section>
  );
}
