import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import { isoTime, readRecord, type SyncDevice, type SyncRecords, writeRecord } from "./device";
import { openSyncKey, type SyncKey } from "./envelope";

export interface ICloudSyncConfig {
  enabled: boolean;
  /** When the last successful cycle ended. */
  lastSyncAt?: string;
  /** A cycle has ended since sync was switched on: everything has gone out once. */
  seeded?: boolean;
  /** The container's key stayed behind on another device: the stored ones only come from the journal's passwords. */
  lacksKey?: boolean;
  /** Older versions kept the key here. */
  key?: string;
}

/** What this device and the container have last exchanged. Stamps are `updatedAt` texts. */
export interface ICloudSyncState {
  /** By entry. A stamp other than the entry's own means that the entry is due. */
  entries: Record<string, string>;
  /** By entry. Renaming a tag changes an entry without giving it a new stamp. */
  tags: Record<string, string[]>;
  /** `modifiedTime` of each container file when it was last read. */
  remote: Record<string, string>;
  /** When the sync came back on a phone that was set up with all this from another one's backup. */
  cameBackAt?: string;
  /** When a backup took the journal's place while sync was on. */
  restoredAt?: string;
  /** By entry: what that backup lacked. */
  joined: Record<string, true>;
  /** The texts last written there. */
  gami?: string;
  profile?: string;
  profileAt?: string;
  seasonIdentity?: string;
}

const KEY_NAME = "icloudSyncKey";
const OWN_KEY_NAME = "icloudSyncPasswordKey";

export const readConfig = (records: SyncRecords): ICloudSyncConfig | undefined => {
  const config = readRecord<ICloudSyncConfig>(records, "qb_icloud_sync");
  return config?.enabled === true ? config : undefined;
};

export function writeConfig(records: SyncRecords, config: ICloudSyncConfig): void {
  writeRecord(records, "qb_icloud_sync", config);
  try {
    if (records.read("qb_icloud_on") === null) records.write("qb_icloud_on", "true");
  } catch {
    // The device is full: sync is on without the mark that would bring it back.
  }
}

export function removeConfig(records: SyncRecords): void {
  // First: without its record it would bring the sync back.
  records.remove("qb_icloud_on");
  records.remove("qb_icloud_sync");
  records.remove("qb_icloud_sync_state");
}

/** A phone may empty its local storage. The sync goes on all the same, where its key is still there. */
async function bringBackConfig(device: SyncDevice): Promise<ICloudSyncConfig | undefined> {
  const { credentials, records } = device;
  const isLost = () => records.read("qb_icloud_on") !== null && !readConfig(records);
  if (isLost() && (await credentials.read(KEY_NAME)) && isLost()) {
    // Which resets this device has followed is forgotten, too: an old one must not wipe what was written since.
    records.write("qb_icloud_sync_reset_ack", isoTime(device));
    writeConfig(records, { enabled: true });
  }
  return readConfig(records);
}

const recordOf = <T>(value: unknown): Record<string, T> =>
  typeof value === "object" && value !== null ? (value as Record<string, T>) : {};

export function readState(records: SyncRecords): ICloudSyncState {
  const stored = recordOf(readRecord(records, "qb_icloud_sync_state")) as Partial<ICloudSyncState>;
  return {
    ...stored,
    entries: recordOf(stored.entries),
    tags: recordOf(stored.tags),
    remote: recordOf(stored.remote),
    joined: recordOf(stored.joined),
  };
}

export const writeState = (records: SyncRecords, state: ICloudSyncState): void =>
  writeRecord(records, "qb_icloud_sync_state", state);

export const forgetExchanged = (records: SyncRecords, kept?: Partial<ICloudSyncState>): void =>
  writeState(records, { entries: {}, tags: {}, remote: {}, joined: {}, ...kept });

export interface SyncKeys {
  container: SyncKey;
  /** From the journal's password, once that is another than the one with which the container began. */
  own?: SyncKey;
}

export const storeOwnKey = ({ credentials }: SyncDevice, own: SyncKey): Promise<void> =>
  credentials.store(OWN_KEY_NAME, bytesToBase64(own.bytes));

export async function storeSyncKeys(device: SyncDevice, { container, own }: SyncKeys): Promise<void> {
  const { credentials } = device;
  await credentials.store(KEY_NAME, bytesToBase64(container.bytes));
  if (own) await storeOwnKey(device, own);
  else await credentials.delete(OWN_KEY_NAME);
}

export async function deleteSyncKeys({ credentials }: SyncDevice): Promise<void> {
  await credentials.delete(KEY_NAME);
  await credentials.delete(OWN_KEY_NAME);
}

/** Nothing while sync is off, or where its keys stayed behind on another device. */
export async function readSyncKeys(device: SyncDevice): Promise<SyncKeys | undefined> {
  const { credentials, records } = device;
  const config = readConfig(records) ?? (await bringBackConfig(device));
  if (!config) return undefined;
  let base64 = await credentials.read(KEY_NAME);
  if (config.key) {
    base64 ??= config.key;
    await credentials.store(KEY_NAME, base64);
    const { key: _moved, ...rest } = readConfig(records) ?? { enabled: false };
    if (rest.enabled) writeConfig(records, rest);
  }
  if (!base64) return undefined;
  const own = await credentials.read(OWN_KEY_NAME);
  return {
    container: await openSyncKey(base64ToBytes(base64)),
    ...(own && { own: await openSyncKey(base64ToBytes(own)) }),
  };
}
