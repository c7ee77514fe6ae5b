import type { Bridge } from "#/bridge/contract";
import type { WindowEventName, WindowEvents } from "#/lib/events";
import type { StoredKey } from "#/lib/storedKeys";
import type { CredentialStore } from "#/platform/credentials";
import type { UserProfile } from "#/account/profileSync";

/** All that the engine knows of the device it runs on. Ten of them fit into one test. */
export interface SyncDevice {
  /** Read at each use. A host may lack any of them. */
  bridge(): Partial<Pick<Bridge, "db" | "files" | "icloud">>;
  records: SyncRecords;
  credentials: CredentialStore;
  now(): number;
  /**
   * Runs the task unless one runs already, in whatever window; answers whether it ran. With `takesOver` the
   * other one loses its place: it goes on and has to notice by itself.
   */
  runAlone(task: () => Promise<void>, takesOver: boolean): Promise<boolean>;
  tell<Name extends WindowEventName>(name: Name, detail?: WindowEvents[Name]): void;
  progress: SyncedProgress;
  profile: { read(): Promise<UserProfile>; apply(profile: Partial<UserProfile>): Promise<void> };
  season: { identity(): Promise<string | null>; score(identity: string): Promise<number> };
}

/** Small texts that all windows of the device share. */
export interface SyncRecords {
  read(key: StoredKey): string | null;
  write(key: StoredKey, text: string): void;
  remove(key: StoredKey): void;
}

export interface SyncedProgress {
  /** Somebody takes achievements from other devices. Behind the lock screen nobody does. */
  isHeard(): boolean;
  totalXP(): Promise<number>;
  /** Adds what is missing to that total; answers whether something was. */
  raiseTotalXP(total: number): Promise<boolean>;
}

export const isoTime = (device: Pick<SyncDevice, "now">): string => new Date(device.now()).toISOString();

export function readRecord<T>(records: SyncRecords, key: StoredKey): T | undefined {
  try {
    return (JSON.parse(records.read(key) ?? "null") as T | null) ?? undefined;
  } catch {
    return undefined;
  }
}

export const writeRecord = (records: SyncRecords, key: StoredKey, value: unknown): void =>
  records.write(key, JSON.stringify(value));
