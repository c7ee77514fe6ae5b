import { readStoredJson, writeStoredJson } from "#/lib/storage";

const KEY = "safe_note_lockouts";

/** How long a note stays locked after the third wrong password, the fourth, and so on, in milliseconds. */
const NOTE_LOCKOUT_DURATIONS = [5, 10, 15, 30, 60, 24 * 60].map((minutes) => minutes * 60_000);
const LONGEST_MS = NOTE_LOCKOUT_DURATIONS.at(-1)!;
export const FREE_ATTEMPTS = 3;

export interface NoteLockout {
  /** Wrong passwords since the last right one. */
  attempts: number;
  /** 0 while the note has never been locked. */
  lockUntil: number;
}

export function noteLockoutDuration(attempts: number): number {
  if (attempts < FREE_ATTEMPTS) return 0;
  return NOTE_LOCKOUT_DURATIONS[attempts - FREE_ATTEMPTS] ?? LONGEST_MS;
}

const countOf = (value: unknown) => (typeof value === "number" && value > 0 ? value : 0);
/** A lock that would last longer than the longest is over: the clock has been put back since. */
const endOf = (value: unknown) => (countOf(value) > Date.now() + LONGEST_MS ? 0 : countOf(value));

/** What a full device couldn't store: it holds as long as the page. */
let unstored: Record<string, NoteLockout> = {};

function storeNoteLockouts(lockouts: Record<string, NoteLockout>): void {
  unstored = {};
  try {
    writeStoredJson(KEY, lockouts);
  } catch {
    unstored = lockouts;
  }
}

/** Read anew at each question: another window counts, too. */
function loadNoteLockouts(): Record<string, NoteLockout> {
  const stored = readStoredJson<unknown>(KEY, {});
  const lockouts = { ...(stored as Record<string, Partial<NoteLockout> | null>), ...unstored };
  return Object.fromEntries(
    Object.entries(lockouts).map(([id, lockout]) => [
      id,
      { attempts: countOf(lockout?.attempts), lockUntil: endOf(lockout?.lockUntil) },
    ]),
  );
}

export const noteLockoutOf = (id: string): NoteLockout =>
  loadNoteLockouts()[id] ?? { attempts: 0, lockUntil: 0 };

export const isNoteLocked = (id: string): boolean => noteLockoutOf(id).lockUntil > Date.now();

/** Counts a wrong password. The count outlasts the window and the end of the lock. */
export function recordNoteFailure(id: string): void {
  const attempts = noteLockoutOf(id).attempts + 1;
  const duration = noteLockoutDuration(attempts);
  const lockUntil = duration > 0 ? Date.now() + duration : 0;
  storeNoteLockouts({ ...loadNoteLockouts(), [id]: { attempts, lockUntil } });
}

/** The right password was given, or the note has gone. */
export function clearNoteFailures(id: string): void {
  const { [id]: cleared, ...others } = loadNoteLockouts();
  if (cleared) storeNoteLockouts(others);
}

const UNITS = [
  { unit: "second", length: 1, below: 60 },
  { unit: "minute", length: 60, below: 3600 },
  { unit: "hour", length: 3600, below: 86_400 },
  { unit: "day", length: 86_400, below: Infinity },
];

/** In the largest whole unit, rounded up: 61 seconds are 2 minutes. */
export function formatNoteLockRemaining(seconds: number, lang: string): string {
  const { unit, length } = UNITS.find(({ below }) => seconds < below)!;
  const format = new Intl.NumberFormat(lang, { style: "unit", unit, unitDisplay: "long" });
  return format.format(Math.ceil(seconds / length));
}
