import { base64ToBytes } from "#/lib/bytes";
import { readRecord, type SyncDevice, type SyncRecords, writeRecord } from "./device";
import { importSyncKey } from "./envelope";

export interface ICloudSyncConfig {
  enabled: boolean;
  /** When the last successful cycle ended. */
  lastSyncAt?: string;
  /** A cycle has ended since sync was switched on: everything has gone out once. */
  seeded?: boolean;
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
  /** The texts last written there. */
  gami?: string;
  profile?: string;
  profileAt?: string;
  seasonIdentity?: string;
}

const KEY_NAME = "icloudSyncKey";
const CLOSED_KEY_NAME = "icloudSyncClosedKey";

export const readConfig = (records: SyncRecords): ICloudSyncConfig | undefined => {
  const config = readRecord<ICloudSyncConfig>(records, "qb_icloud_sync");
  return config?.enabled === true ? config : undefined;
};

export const writeConfig = (records: SyncRecords, config: ICloudSyncConfig): void =>
  writeRecord(records, "qb_icloud_sync", config);

const recordOf = <T>(value: unknown): Record<string, T> =>
  typeof value === "object" && value !== null ? (value as Record<string, T>) : {};

export function readState(records: SyncRecords): ICloudSyncState {
  const stored = recordOf(readRecord(records, "qb_icloud_sync_state")) as Partial<ICloudSyncState>;
  return {
    ...stored,
    entries: recordOf(stored.entries),
    tags: recordOf(stored.tags),
    remote: recordOf(stored.remote),
  };
}

export const writeState = (records: SyncRecords, state: ICloudSyncState): void =>
  writeRecord(records, "qb_icloud_sync_state", state);

export const forgetExchanged = (records: SyncRecords): void =>
  writeState(records, { entries: {}, tags: {}, remote: {} });

/**
 * `closed` is the key as the journal's password closes it, once that is another than the container's first. It
 * goes before a new key comes: it belongs to the old one.
 */
export async function storeSyncKey(
  { credentials }: SyncDevice,
  base64: string,
  closed?: string,
): Promise<void> {
  await credentials.delete(CLOSED_KEY_NAME);
  await credentials.store(KEY_NAME, base64);
  if (closed) await credentials.store(CLOSED_KEY_NAME, closed);
}

export const storeClosedKey = ({ credentials }: SyncDevice, closed: string): Promise<void> =>
  credentials.store(CLOSED_KEY_NAME, closed);

export const readClosedKey = ({ credentials }: SyncDevice): Promise<string | undefined> =>
  credentials.read(CLOSED_KEY_NAME);

export async function deleteSyncKey({ credentials }: SyncDevice): Promise<void> {
  await credentials.delete(KEY_NAME);
  await credentials.delete(CLOSED_KEY_NAME);
}

/** The key's bytes; nothing while sync is off. */
export async function readSyncSecret(device: SyncDevice): Promise<Uint8Array | undefined> {
  const { credentials, records } = device;
  const config = readConfig(records);
  if (!config) return undefined;
  let base64 = await credentials.read(KEY_NAME);
  if (config.key) {
    base64 ??= config.key;
    await credentials.store(KEY_NAME, base64);
    const { key: _moved, ...rest } = readConfig(records) ?? { enabled: false };
    if (rest.enabled) writeConfig(records, rest);
  }
  return base64 ? base64ToBytes(base64) : undefined;
}

/** The key, ready to use; nothing while sync is off. */
export async function readSyncKey(device: SyncDevice): Promise<CryptoKey | undefined> {
  const secret = await readSyncSecret(device);
  return secret && importSyncKey(secret);
}
