import { api } from "#/bridge/api";
import { freeName } from "#/bridge/backup/freeName";
import type { ICloudAvailability } from "#/bridge/contract/backup";
import { createStore } from "#/lib/store";
import { disableICloudSync, enableICloudSync, runICloudSync } from "../icloud/icloudSync";
import { createCloudBackups, type PageEdits } from "./cloudBackups";

const NO_ICLOUD: ICloudAvailability = {
  available: false,
  containerReady: false,
  reason: "unsupported_platform",
};

interface ICloudState {
  /** Null until it was first asked for. */
  availability: ICloudAvailability | null;
  isRefreshing: boolean;
  isEnablingSync: boolean;
  /** From the press on the button on: the cycle itself begins a moment later. */
  isSyncing: boolean;
}

export const isUsable = ({ available, containerReady }: ICloudAvailability) => available && containerReady;

/** iCloud on this device: whether it is there, the backups in it, and the switch of the sync. */
export function createICloud(page: PageEdits) {
  const state = createStore<ICloudState>({
    availability: null,
    isRefreshing: false,
    isEnablingSync: false,
    isSyncing: false,
  });
  const backups = createCloudBackups(
    {
      list: () => api().icloud.listBackups(),
      upload: async (fileName, password, texts) => {
        const { icloud } = api();
        // A host may put the file in the place of one that has its name.
        const listed = await icloud.listBackups().catch(() => undefined);
        return icloud.uploadBackup(freeName(fileName, listed), password, texts);
      },
      download: (id, password) => api().icloud.downloadBackup(id, password),
      remove: (id) => api().icloud.deleteBackup(id),
    },
    page,
  );

  const read = async () => {
    let availability = NO_ICLOUD;
    try {
      // Not every host has it.
      availability = (await api().icloud?.getStatus?.()) ?? NO_ICLOUD;
    } catch (error) {
      console.error("Failed to load iCloud status:", error);
    }
    state.set({ availability });
    if (isUsable(availability)) await backups.load();
  };

  const enableSync = async (password: string) => {
    state.set({ isEnablingSync: true });
    await backups.act(async () => {
      const answer = await enableICloudSync(password);
      if (answer.success) return backups.succeed();
      // Its text points to what the panel says of iCloud.
      if (answer.error === "ICLOUD_NOT_READY") await read();
      return answer.error || "Failed to enable sync";
    });
    state.set({ isEnablingSync: false });
  };

  return {
    state,
    backups,
    open: () => backups.act(read),
    refresh: async () => {
      state.set({ isRefreshing: true });
      await backups.act(read);
      state.set({ isRefreshing: false });
    },
    /** The journal's password is the sync's, too: with another one a device can't join. */
    switchSync: (on: boolean) => {
      if (on) backups.askPassword(enableSync);
      else void backups.act(disableICloudSync);
    },
    syncNow: async () => {
      state.set({ isSyncing: true });
      await runICloudSync("manual");
      state.set({ isSyncing: false });
    },
  };
}

export type ICloud = ReturnType<typeof createICloud>;
