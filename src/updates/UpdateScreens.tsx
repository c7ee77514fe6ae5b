import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { useStore } from "#/lib/store";
import { UpdateDownloadOverlay } from "./download/UpdateDownloadOverlay";
import { remainingSeconds } from "./download/format";
import { VersionExpiryGate } from "./gate/VersionExpiryGate";
import { FALLBACK_VERSION, type UpdateFlow } from "./updateFlow";
import type { UpdateStore } from "./updateState";

const platform = () => (navigator.platform.toLowerCase().includes("mac") ? "mac" : "win");

interface UpdateScreensProps {
  updates: UpdateStore;
  flow: UpdateFlow;
  savePage: () => Promise<void>;
}

/** The gate of an ending version and, above it, the download that it starts. */
export function UpdateScreens({ updates, flow, savePage }: UpdateScreensProps) {
  const { versionExpiry, updateDownload } = useStore(updates);
  /** The desktop host ends the application after these steps, and tells of a failure by its own event. */
  const handOver = async (step: () => Promise<unknown>) => {
    try {
      await savePage();
      await step();
    } catch (error) {
      console.error("Install failed:", errorName(error));
    }
  };
  return (
    <>
      {versionExpiry && (
        <VersionExpiryGate
          currentVersion={versionExpiry.currentVersion}
          newVersion={versionExpiry.latestVersion ?? FALLBACK_VERSION}
          remainingLogins={versionExpiry.remainingLogins}
          isCritical={versionExpiry.versionInfo?.isCritical ?? false}
          versionInfo={versionExpiry.versionInfo}
          onUpdate={() => void flow.startRegistryUpdate()}
          onDismiss={versionExpiry.remainingLogins > 0 ? flow.dismissGate : undefined}
        />
      )}
      {updateDownload && (
        <UpdateDownloadOverlay
          currentVersion={updateDownload.currentVersion}
          newVersion={updateDownload.newVersion}
          downloadProgress={updateDownload.progress}
          downloadSpeed={updateDownload.downloadSpeed}
          bytesDownloaded={updateDownload.bytesDownloaded}
          totalBytes={updateDownload.totalBytes}
          timeRemaining={remainingSeconds(
            updateDownload.bytesDownloaded,
            updateDownload.totalBytes,
            updateDownload.downloadSpeed,
          )}
          platform={platform()}
          isComplete={updateDownload.isComplete}
          signatureError={updateDownload.signatureError}
          onInstall={() => void handOver(() => api().updater.install())}
          onShowInFinder={() => void handOver(() => api().updater.openDownload())}
          onFetchByHand={flow.fetchByHand}
        />
      )}
    </>
  );
}
