/**
 * Scores and saved games. They are written with `noteText`, `noteFlag` and `noteGame`: a full device neither
 * stops a game nor keeps it open. What is read is looked at first: it may come from a backup.
 */
import { noteText, readStoredText } from "#/lib/storage";
import type { ValueKey } from "#/lib/storedKeys";

/** The whole number under a key; whatever doesn't begin with digits counts as 0. */
export function readCount(key: ValueKey): number {
  const count = Number.parseInt(readStoredText(key) ?? "", 10);
  return isCount(count) ? count : 0;
}

/** Keeps a score that beats the stored one, which another window may have raised; answers the best there is. */
export function noteBest(key: ValueKey, score: number): number {
  const best = readCount(key);
  if (score <= best) return best;
  noteText(key, String(score));
  return score;
}

/** Adds to what is known here or has been stored elsewhere since; answers the sum. */
export function addToCount(key: ValueKey, known: number, amount = 1): number {
  const sum = Math.max(known, readCount(key)) + amount;
  noteText(key, String(sum));
  return sum;
}

export const noteGame = (key: ValueKey, game: unknown): void => noteText(key, JSON.stringify(game));

export const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) >= 0;

/** Whether a value is a board of exactly this size whose cells are all known. */
export const isBoardOf = <Cell>(
  value: unknown,
  { rows, columns }: { rows: number; columns: number },
  isCell: (cell: unknown) => cell is Cell,
): value is Cell[][] =>
  Array.isArray(value) &&
  value.length === rows &&
  value.every((row) => Array.isArray(row) && row.length === columns && row.every(isCell));
