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
  /** Somebody has once emptied the container. */
  wasReset: boolean;
  /** When the state was last saved. */
  savedAt: number;
  /** Media that this cycle has sent. */
  sent: Set<string>;
  /** Media that were found on this device since the page was loaded: they aren't looked for again. */
  here: Set<string>;
}

/** The error of a cycle on a device that can't store the journal, mostly because it is full. */
const NOT_STORED = "JOURNAL_NOT_STORED";

/**
 * What a full device holds in memory only is gone with the page. Nothing may be noted as exchanged before it
 * is stored, or it would never come in again.
 */
export async function storeJournal(db: EntriesBridge): Promise<void> {
  try {
    await db.finishWriting?.();
  } catch (error) {
    console.error("[ICloudSync] the journal can't be stored:", error);
    throw new Error(NOT_STORED, { cause: error });
  }
}

export async function saveState(cycle: Cycle): Promise<void> {
  const { db, device, state, turn } = cycle;
  await storeJournal(db);
  turn.goOn();
  writeState(device.records, state);
  cycle.savedAt = device.now();
}

const SAVE_MS = 500;

/**
 * After each file: with thousands of entries, a save takes longer than all the rest. When the page dies, the
 * last files are compared once more.
 */
export async function saveStateSoon(cycle: Cycle): Promise<void> {
  if (Math.abs(cycle.device.now() - cycle.savedAt) >= SAVE_MS) await saveState(cycle);
  else cycle.turn.goOn();
}

async function write(cycle: Cycle, name: string, base64: string): Promise<boolean> {
  cycle.turn.goOn();
  return cycle.icloud.syncWrite(name, base64);
}

export const writeClosed = async (cycle: Cycle, name: string, bytes: Uint8Array): Promise<boolean> =>
  write(cycle, name, await closeBytes(cycle.key, bytes));

export const writeClosedRecord = async (cycle: Cycle, name: string, record: unknown): Promise<boolean> =>
  write(cycle, name, await closeRecord(cycle.key, record));
