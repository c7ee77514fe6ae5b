import { api } from "#/bridge/api";
import type { VersionNotice } from "#/bridge/contract/host";
import { buildSetting } from "#/lib/env";
import { errorMessage } from "#/lib/errorMessage";
import { openOutside } from "#/platform/openOutside";
import type { UpdateDownloadState, UpdateStore, VersionExpiryState } from "./updateState";
import { APP_VERSION } from "#/lib/version";

/** For a host that names no newer version. */
export const FALLBACK_VERSION = "0.4.3";

interface UpdaterFailure {
  error?: string;
  signatureError?: boolean;
}

const isSignatureError = ({ error = "", signatureError }: UpdaterFailure): boolean =>
  signatureError === true || /signature|code sign|not signed/i.test(error);

/** Moves between the gate of an ending version and the download that it started, as the host's events say. */
export function createUpdateFlow(updates: UpdateStore) {
  /** The gate that the running update was started from. */
  let gate: VersionExpiryState | null = null;
  let targetVersion = FALLBACK_VERSION;

  const emptyDownload = (): UpdateDownloadState => ({
    currentVersion: APP_VERSION,
    newVersion: targetVersion,
    progress: 0,
    bytesDownloaded: 0,
    totalBytes: 0,
    downloadSpeed: 0,
    isComplete: false,
  });

  const change = (patch: Partial<UpdateDownloadState>) => {
    const { updateDownload } = updates.get();
    if (updateDownload) updates.set({ updateDownload: { ...updateDownload, ...patch } });
  };

  /** The update came to nothing: the gate stands again, or the one that the host has sent since. */
  const restore = () => {
    updates.set({
      updateDownload: undefined,
      versionExpiry: updates.get().versionExpiry ?? gate ?? undefined,
    });
    gate = null;
  };

  const fail = (failure: UpdaterFailure) => {
    // There people fetch a version by hand.
    if (isSignatureError(failure)) openOutside(buildSetting("RELEASES_PAGE"));
    restore();
  };

  const showGate = (notice: VersionNotice, remainingLogins: number) =>
    updates.set({
      versionExpiry: {
        remainingLogins,
        currentVersion: notice.currentVersion ?? APP_VERSION,
        latestVersion: notice.latestVersion,
        versionInfo: notice.versionInfo,
      },
    });

  return {
    /** The gate's update button. Once the download is accepted, the host's events carry it on. */
    startRegistryUpdate: async (): Promise<void> => {
      const started = updates.get().versionExpiry;
      if (!started) return;
      gate = started;
      targetVersion = started.latestVersion ?? FALLBACK_VERSION;
      updates.set({ versionExpiry: undefined, updateDownload: emptyDownload() });
      try {
        const { updater } = api();
        const found = await updater.check();
        if (!found?.ok || found.noUpdate) {
          console.error("[Version Registry] No update available or check failed");
          return fail(found?.ok ? {} : (found ?? {}));
        }
        const accepted = await updater.download();
        if (!accepted?.ok) {
          console.error("[Version Registry] Download failed:", accepted?.error);
          fail(accepted ?? {});
        }
      } catch (error) {
        console.error("[Version Registry] Exception during update:", error);
        fail({ error: errorMessage(error) });
      }
    },

    /** Refused signatures are no success: the version has to be fetched by hand. */
    fetchByHand: () => fail({ signatureError: true }),

    dismissGate: () => updates.set({ versionExpiry: undefined }),

    hearHost: () => {
      const { events, version } = api();
      version.onExpiring((notice) => showGate(notice, notice.remainingLogins ?? 0));
      version.onExpired((notice) => showGate(notice, 0));
      events.onUpdateAvailable((update) => change({ newVersion: update.version }));
      events.onUpdateStatus(({ phase }) => {
        if (gate && (phase === "connecting" || phase === "clearing-cache"))
          updates.set({ updateDownload: emptyDownload() });
      });
      events.onUpdateDownloadProgress(({ percent, transferred, total, bytesPerSecond }) => {
        if (!gate) return;
        updates.set({
          updateDownload: {
            ...(updates.get().updateDownload ?? emptyDownload()),
            progress: Math.floor(percent),
            bytesDownloaded: transferred,
            totalBytes: total,
            downloadSpeed: bytesPerSecond,
          },
        });
      });
      events.onUpdateDownloaded(() => {
        if (gate) change({ progress: 100, isComplete: true });
      });
      events.onUpdateError(({ message }) => {
        console.error("❌ Update error:", message);
        if (isSignatureError({ error: message }))
          change({ isComplete: true, signatureError: true, progress: 0 });
        else restore();
      });
    },
  };
}

export type UpdateFlow = ReturnType<typeof createUpdateFlow>;
