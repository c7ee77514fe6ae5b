import type { CloudFile, ICloudDrive } from "#/platform/icloudDrive";

/** The shell's iCloud folder; `signedIn` and `ready` play a phone where something is missing. */
export function createICloudDrive() {
  const state = { signedIn: true, ready: true, isThere: true };
  const area = () => {
    const files = new Map<string, string>();
    let writes = 0;
    const times = new Map<string, string>();
    const call = async <T>(answer: () => T): Promise<T> => {
      if (!state.isThere) throw new Error("not implemented");
      return answer();
    };
    return {
      list: () =>
        call(() => ({
          ok: true,
          files: Array.from(files, ([name, data]): CloudFile => ({
            name,
            modifiedTime: times.get(name) ?? "",
            size: data.length,
          })),
        })),
      write: ({ name, data }: { name: string; data: string }) =>
        call(() => {
          files.set(name, data);
          times.set(name, new Date(Date.UTC(2026, 0, ++writes)).toISOString());
          return { ok: true };
        }),
      read: ({ name }: { name: string }) =>
        call(() => {
          const data = files.get(name);
          return data === undefined ? { ok: false, error: "No such file" } : { ok: true, data };
        }),
      delete: ({ name }: { name: string }) => call(() => ({ ok: files.delete(name) })),
    };
  };
  const backups = area();
  const sync = area();
  const icloudDrive: ICloudDrive = {
    available: async () => {
      if (!state.isThere) throw new Error("not implemented");
      return { available: state.signedIn && state.ready, signedIn: state.signedIn };
    },
    ...backups,
    syncList: sync.list,
    syncRead: sync.read,
    syncWrite: sync.write,
    syncDelete: sync.delete,
  };
  return { icloudDrive, state };
}
