import { api } from "#/bridge/api";
import type { DriveConnectionStatus } from "#/bridge/contract/backup";
import { createStore } from "#/lib/store";
import { createCloudBackups, type PageEdits } from "./cloudBackups";

/** The same in every language: all of somebody's devices share it. */
const FOLDER = "Quillaby Backups";

interface GoogleDriveState {
  status: DriveConnectionStatus;
  isLoading: boolean;
  isConnecting: boolean;
  isRefreshing: boolean;
}

async function findFolder(): Promise<string | undefined> {
  const answer = await api().gdrive.findOrCreateFolder(FOLDER);
  return answer.success ? answer.folderId : undefined;
}

/** The sign-in to Google Drive and the backups there. */
export function createGoogleDrive(page: PageEdits) {
  const state = createStore<GoogleDriveState>({
    status: { connected: false },
    isLoading: true,
    isConnecting: false,
    isRefreshing: false,
  });
  const backups = createCloudBackups(
    {
      list: async () => {
        const folder = await findFolder();
        return folder ? api().gdrive.listBackups(folder) : undefined;
      },
      upload: async (fileName, password, texts) => {
        const folder = await findFolder();
        if (!folder) return { success: false, error: "Failed to create folder" };
        return api().gdrive.uploadBackup(folder, fileName, password, texts);
      },
      download: (id, password) => api().gdrive.downloadBackup(id, password),
      remove: (id) => api().gdrive.deleteBackup(id),
    },
    page,
  );

  const saveConnection = (password: string) =>
    backups.act(async () => {
      const answer = await api().gdrive.saveConnection(password);
      if (!answer.success) return answer.error || "Failed to save connection";
      state.set({ status: answer.status ?? { connected: true } });
      backups.succeed();
      await backups.load();
    });

  return {
    state,
    backups,

    open: async () => {
      try {
        if (await api().gdrive.hasConnection()) {
          const status = await api().gdrive.getStatus();
          state.set({ status });
          if (status.connected) await backups.load();
        }
      } catch (error) {
        console.error("Failed to load GDrive status:", error);
      }
      state.set({ isLoading: false });
    },

    /** Google asks for its own password first, then the journal for its own. */
    connect: async () => {
      state.set({ isConnecting: true });
      await backups.act(async () => {
        const answer = await api().gdrive.connect();
        if (!answer.success) return answer.error || "Connection failed";
        backups.askPassword(saveConnection);
      });
      state.set({ isConnecting: false });
    },

    disconnect: () =>
      backups.act(async () => {
        await api().gdrive.disconnect();
        state.set({ status: { connected: false } });
        backups.state.set({ backups: [] });
      }),

    refresh: async () => {
      state.set({ isRefreshing: true });
      await backups.act(backups.load);
      state.set({ isRefreshing: false });
    },
  };
}
