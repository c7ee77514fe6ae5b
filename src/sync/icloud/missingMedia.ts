import { isoTime, readRecord, type SyncDevice, type SyncRecords, writeRecord } from "./device";

/**
 * Two notes about photos and recordings that outlive the page and the switch: what this device lacks, and
 * what it was sending. Each change reads and writes at once, so other windows and pages may do the same.
 */

export interface MissingMediaItem {
  name: string;
  addedAt: string;
  /** Failed fetches. */
  attempts: number;
}

const MOST_MISSING = 200;

const listOf = <T>(records: SyncRecords, key: "qb_icloud_media_missing" | NoteKey): T[] => {
  const stored = readRecord(records, key);
  return Array.isArray(stored) ? (stored as T[]) : [];
};

type NoteKey = "qb_icloud_media_waiting" | "qb_icloud_media_sending";

const readMissing = (records: SyncRecords) =>
  listOf<MissingMediaItem>(records, "qb_icloud_media_missing").filter(
    (item) => typeof item?.name === "string",
  );

/** All that is missing, also what finds no room in the list yet. */
export const missingNames = ({ records }: SyncDevice): string[] => [
  ...readMissing(records).map(({ name }) => name),
  ...listOf<string>(records, "qb_icloud_media_waiting"),
];

export function noteMissing({ records, now }: SyncDevice, name: string): void {
  const missing = readMissing(records);
  if (missing.some((item) => item.name === name)) return;
  if (missing.length < MOST_MISSING) {
    const item: MissingMediaItem = { name, addedAt: isoTime({ now }), attempts: 0 };
    writeRecord(records, "qb_icloud_media_missing", [...missing, item]);
    return;
  }
  note(records, "qb_icloud_media_waiting", name);
}

export function strikeMissing(device: SyncDevice, name: string): void {
  const { records } = device;
  strike(records, "qb_icloud_media_waiting", name);
  const missing = readMissing(records);
  const left = missing.filter((item) => item.name !== name);
  if (left.length === missing.length) return;
  writeRecord(records, "qb_icloud_media_missing", left);
  // There is room again: the first that waits moves up.
  const [next] = listOf<string>(records, "qb_icloud_media_waiting");
  if (next === undefined) return;
  strike(records, "qb_icloud_media_waiting", next);
  noteMissing(device, next);
}

export function countAttempt({ records }: SyncDevice, name: string): void {
  const missing = readMissing(records);
  const item = missing.find((each) => each.name === name);
  if (!item) return;
  item.attempts = (item.attempts || 0) + 1;
  writeRecord(records, "qb_icloud_media_missing", missing);
}

function note(records: SyncRecords, key: NoteKey, name: string): void {
  const names = listOf<string>(records, key);
  if (!names.includes(name)) writeRecord(records, key, [...names, name]);
}

function strike(records: SyncRecords, key: NoteKey, name: string): void {
  const names = listOf<string>(records, key);
  if (!names.includes(name)) return;
  const left = names.filter((each) => each !== name);
  if (left.length > 0) writeRecord(records, key, left);
  else records.remove(key);
}

/** Half a file may lie there when the page dies: what is still noted goes out again. */
export const noteSending = ({ records }: SyncDevice, name: string) =>
  note(records, "qb_icloud_media_sending", name);
export const strikeSending = ({ records }: SyncDevice, name: string) =>
  strike(records, "qb_icloud_media_sending", name);
export const sendingNames = ({ records }: SyncDevice): Set<string> =>
  new Set(listOf<string>(records, "qb_icloud_media_sending"));
