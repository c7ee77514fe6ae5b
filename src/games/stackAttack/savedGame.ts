/*
 * Reads a saved game from storage and checks it piece by piece before the rules may work with it.
 * The board is checked first, because the active piece is then tested for room in it. Anything
 * that does not hold makes the whole save count as absent, and the caller begins a new game.
 */
import { isRecord } from "#/lib/isRecord";
import { readStoredJson } from "#/lib/storage";
import { isBoardOf, isCount } from "../frame/stored";
import { type Block, type Letter, LETTERS, type Shape, STACK_PIECES, turned } from "./pieces";
import { type ActivePiece, type Board, fits, type Stack, WELL } from "./rules";

/** The game that was closed in the middle; nothing if there is none that can be played on. */
export function readSavedStack(): Stack | undefined {
  const saved = readStoredJson<unknown>("stackattack_saved_state", null);
  if (!isRecord(saved)) return undefined;
  const { board, activePiece } = saved;
  // A missing next piece is allowed: the rules draw one when it is needed.
  const nextPiece = saved.nextPiece || null;
  if (!isBoardOf(board, WELL, isCell) || !isPiece(activePiece, board)) return undefined;
  if (nextPiece !== null && !isLetter(nextPiece)) return undefined;

  // Missing or empty numbers get the values of a new game, while a wrong one such as "many" stays
  // and fails the check below.
  const numbers = {
    score: saved.score || 0,
    level: saved.level || 1,
    lines: saved.lines || 0,
    comboCount: saved.comboCount || 0,
    dropInterval: saved.dropInterval || 1000,
  };
  if (!Object.values(numbers).every(isCount)) return undefined;
  return {
    board,
    activePiece,
    nextPiece,
    ...(numbers as Record<keyof typeof numbers, number>),
  };
}

const isLetter = (value: unknown): value is Letter => LETTERS.includes(value as Letter);

const isCell = (value: unknown): value is Block | null =>
  value === null ||
  (isRecord(value) &&
    LETTERS.some((letter) => {
      // Both colours must belong to the same letter; a mix of two pieces is refused.
      const { color, glowColor } = STACK_PIECES[letter];
      return value.color === color && value.glowColor === glowColor;
    }));

/** One of the seven, turned as it may be, in a free place. */
function isPiece(value: unknown, board: Board): value is ActivePiece {
  if (!isRecord(value) || !isLetter(value.type) || value.color !== STACK_PIECES[value.type].color)
    return false;
  if (!isCell({ color: value.color, glowColor: value.glowColor })) return false;
  const { x, y } = value;
  // Compares as JSON because parsed arrays are never identical to the table's. The room test then
  // uses the known shape found here.
  const shape = turnsOf(value.type).find((turn) => JSON.stringify(turn) === JSON.stringify(value.shape));
  return (
    shape !== undefined &&
    Number.isInteger(x) &&
    Number.isInteger(y) &&
    fits(board, { shape, x, y } as ActivePiece)
  );
}

/**
 * Four quarter turns cover each position a piece can take; for the O they are all alike.
 */
function turnsOf(type: Letter): Shape[] {
  const turns: Shape[] = [STACK_PIECES[type].shape];
  while (turns.length < 4) turns.push(turned(turns.at(-1)!));
  return turns;
}
