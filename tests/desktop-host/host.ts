import type { Bridge } from "#/bridge/contract";
import type { EventsBridge, HostOnlyBridge, VersionBridge } from "#/bridge/contract/host";
import type { PasskeysBridge } from "#/bridge/contract/lock";
import { createICloudBridge } from "#/bridge/icloud";
import { createMobileApi } from "#/bridge/mobileApi";
import type { ICloudDrive } from "#/platform/icloudDrive";
import type { SettingsRecord } from "#/settings/record";
import { createICloudDrive } from "../fakes/icloudDrive";

type HostEvent = Extract<keyof EventsBridge, `on${string}`> | Extract<keyof VersionBridge, `on${string}`>;
type Callback = (detail?: unknown) => void;

const SETTINGS_KEY = "desktop-host:settings";

/** The iCloud folder of this host, in memory. A journey can keep it outside, for several devices and for reloads. */
function openICloudDrive(): ICloudDrive {
  const { icloudDrive } = createICloudDrive();
  return new Proxy(icloudDrive, {
    get: (inside, name: keyof ICloudDrive) => (file: unknown) =>
      window.callICloud ? window.callICloud(name, file) : (inside[name] as (file: unknown) => unknown)(file),
  });
}

/**
 * Plays the desktop host: the whole bridge, with the members that a phone lacks. What both have keeps its
 * data the way the phone does. Tests replace any member to change its answer.
 */
export function createDesktopHost() {
  const listeners = new Map<string, Set<Callback>>();
  const subscribe = (name: string) => (callback: Callback) => {
    const subscribed = listeners.get(name) ?? new Set();
    listeners.set(name, subscribed.add(callback));
    return () => subscribed.delete(callback);
  };
  const drop = (name: HostEvent) => () => void listeners.delete(name);
  const state = { storeLocked: false };
  const phone = createMobileApi();
  const send = (event: HostEvent, detail?: unknown) => {
    for (const callback of listeners.get(event) ?? []) callback(detail);
  };
  // What this host has from the phone tells the phone's listeners how far it is.
  phone.events.onGDriveProgress((event) => send("onGDriveProgress", event));
  phone.events.onICloudProgress((event) => send("onICloudProgress", event));

  const events = new Proxy(
    {
      offBackupProgress: drop("onBackupProgress"),
      offGDriveProgress: drop("onGDriveProgress"),
      offICloudProgress: drop("onICloudProgress"),
    },
    {
      get: (own, name: string) => Reflect.get(own, name) ?? subscribe(name),
    },
  ) as unknown as EventsBridge;

  const refuseWhileLocked = () => {
    if (state.storeLocked) throw new Error("database not open");
  };

  const hostOnly: HostOnlyBridge & { passkeys: PasskeysBridge } = {
    updater: {
      check: async () => ({ ok: true, noUpdate: true }),
      download: async () => ({ ok: true }),
      install: async () => undefined,
      openDownload: async () => undefined,
      setPrerelease: async () => undefined,
      getReleaseNotes: async () => ({ ok: true, name: "", body: "" }),
    },
    version: {
      getDevVersionConfig: async () => ({ ok: false }),
      onExpiring: subscribe("onExpiring") as VersionBridge["onExpiring"],
      onExpired: subscribe("onExpired") as VersionBridge["onExpired"],
      onDeprecated: subscribe("onDeprecated") as VersionBridge["onDeprecated"],
    },
    tray: {
      getSettings: async () => ({ enabled: false, minimizeToTray: true, showUnreadBadge: true }),
      updateSettings: async () => undefined,
      updateUnreadCount: async () => undefined,
    },
    database: {
      getStats: async () => ({
        entries: (await phone.db.getAllEntries()).length,
        safeNotes: 0,
        dbSize: 4096,
      }),
      cleanupSafe: async () => ({ deleted: 0 }),
      vacuum: async () => undefined,
    },
    dialog: { setOpen: async () => undefined },
    location: { reverseGeocode: async () => null },
    recording: { setActive: async () => undefined },
    shell: { openPath: async () => undefined },
    time: {
      getServerTime: async () => ({ month: new Date().getMonth() + 1, day: new Date().getDate() }),
    },
    resetJournal: async () => {
      await phone.db.wipeAllEntries();
      return { ok: true };
    },
    passkeys: {
      status: async () => ({ enabled: false }),
      list: async () => [],
      generateAuthOptions: async () => ({ error: "No passkey" }),
      verifyAuth: async () => ({ ok: false, error: "No passkey" }),
    },
  };

  const own: Partial<Bridge> = {
    ...hostOnly,
    icloud: createICloudBridge(openICloudDrive()),
    events,
    settings: {
      get: async () => JSON.parse(localStorage.getItem(SETTINGS_KEY) ?? "{}") as SettingsRecord,
      // This host replaces the record, as hosts may.
      set: async (record) => {
        localStorage.setItem(SETTINGS_KEY, JSON.stringify(record));
        return true;
      },
    },
    secureSettings: {
      get: async (name) => {
        refuseWhileLocked();
        return phone.secureSettings.get(name);
      },
      set: async (name, value) => {
        refuseWhileLocked();
        return phone.secureSettings.set(name, value);
      },
    },
    files: {
      ...phone.files,
      stats: async () => ({ ok: true, dbSizeBytes: 1_572_864, mediaFileCount: 2, mediaSizeBytes: 3_145_728 }),
      openMediaFolder: async () => ({ ok: true }),
    },
    build: {
      getBuildInfo: () => ({ target: "default", isStoreBuild: false, platform: "darwin" }),
      isFeatureEnabled: () => true,
    },
  };
  const api = new Proxy(own, {
    get: (members, name) => (Reflect.get(members, name) ?? Reflect.get(phone, name)) as unknown,
  }) as Bridge;

  return {
    api,
    /** Makes the protected store refuse, as it does while the journal is locked. */
    lockStore: (locked: boolean) => {
      state.storeLocked = locked;
    },
    /** Sends one of the host's events to everybody who subscribed. */
    send,
  };
}

export type DesktopHost = ReturnType<typeof createDesktopHost>;

declare global {
  interface Window {
    desktopHost: DesktopHost;
    callICloud?: (name: keyof ICloudDrive, file: unknown) => Promise<unknown>;
  }
}
