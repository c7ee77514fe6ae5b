import type { EntriesBridge, FilesBridge } from "#/bridge/contract/journal";
import type { ICloudBridge } from "#/bridge/contract/backup";
import { type Listing, closeBytes, closeRecord } from "./container";
import type { SyncDevice } from "./device";
import { type ICloudSyncState, writeState } from "./records";
import type { Turn } from "./turn";

/** What the steps of one cycle share. */
export interface Cycle {
  device: SyncDevice;
  icloud: ICloudBridge;
  db: EntriesBridge;
  files: FilesBridge | undefined;
  key: CryptoKey;
  state: ICloudSyncState;
  /** As it was at the start of the cycle, with what the cycle has written since. */
  listing: Listing;
  turn: Turn;
  /** The first cycle since sync was switched on sends everything again. */
  force: boolean;
  /** Media that this cycle has sent. */
  sent: Set<string>;
  /** Media that were found on this device since the page was loaded: they aren't looked for again. */
  here: Set<string>;
}

export function saveState({ device, state, turn }: Cycle): void {
  turn.goOn();
  writeState(device.records, state);
}

async function write(cycle: Cycle, name: string, base64: string): Promise<boolean> {
  cycle.turn.goOn();
  return cycle.icloud.syncWrite(name, base64);
}

export const writeClosed = async (cycle: Cycle, name: string, bytes: Uint8Array): Promise<boolean> =>
  write(cycle, name, await closeBytes(cycle.key, bytes));

export const writeClosedRecord = async (cycle: Cycle, name: string, record: unknown): Promise<boolean> =>
  write(cycle, name, await closeRecord(cycle.key, record));
