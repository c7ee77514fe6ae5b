import { isRecord } from "#/lib/isRecord";
import { readStoredText } from "#/lib/storage";
import { isBoardOf, isCount, noteGame } from "../frame/stored";
import { type Grid, isSudokuSolved, type Level, LEVELS, SIZE, type Solution } from "./rules";

export const SAVE_KEY = "sudoku_saved_game";

/** What a running game keeps, with the notes of each cell in the order in which they came. */
export interface RunningGame {
  solution: Solution;
  /** The givens. */
  initialPuzzle: Grid;
  grid: Grid;
  notes: readonly (readonly (readonly number[])[])[];
  difficulty: Level;
  hintsUsed: number;
  notesUsed: boolean;
  /** Milliseconds since the epoch. */
  startTime: number;
  /** Whole seconds. */
  elapsedTime: number;
}

/** What this window has read or stored last. */
let known: string | null = null;

/** Only the time goes on: a game that another window has stored since isn't written over for that. */
export function saveTime(game: RunningGame): void {
  if (readStoredText(SAVE_KEY) === known) saveGame(game);
}

/** Stored games and backups hold these fields by these names. */
export function saveGame(game: RunningGame): void {
  const { solution, initialPuzzle, grid, notes, difficulty, hintsUsed, notesUsed, startTime, elapsedTime } =
    game;
  const run = { difficulty, hintsUsed, notesUsed, startTime, elapsedTime };
  noteGame(SAVE_KEY, { solution, puzzle: initialPuzzle, initialPuzzle, grid, notes, ...run });
  known = readStoredText(SAVE_KEY);
}

const BOARD = { rows: SIZE, columns: SIZE };
const isDigit = (value: unknown): value is number => isCount(value) && value >= 1 && value <= SIZE;
const isCell = (value: unknown): value is number | null => value === null || isDigit(value);
const isNotes = (value: unknown): value is number[] => Array.isArray(value) && value.every(isDigit);

/** The game to go on with, if one was saved. The time in which it was closed doesn't count. */
export function loadGame(): RunningGame | undefined {
  const text = (known = readStoredText(SAVE_KEY));
  if (text === null) return undefined;
  try {
    const game = readGame(JSON.parse(text));
    return { ...game, startTime: Date.now() - game.elapsedTime * 1000 };
  } catch (error) {
    console.error("Failed to load saved sudoku game:", error);
    return undefined;
  }
}

function readGame(saved: unknown): Omit<RunningGame, "startTime"> {
  if (!isRecord(saved)) throw new Error("no record");
  const { solution, initialPuzzle, grid, notes, difficulty, hintsUsed, notesUsed, elapsedTime } = saved;
  const level = LEVELS.find((known) => known === difficulty);
  if (
    !isBoardOf(solution, BOARD, isDigit) ||
    !isBoardOf(initialPuzzle, BOARD, isCell) ||
    !isBoardOf(grid, BOARD, isCell) ||
    !isBoardOf(notes, BOARD, isNotes) ||
    !level ||
    !isCount(hintsUsed) ||
    typeof notesUsed !== "boolean" ||
    !isCount(elapsedTime)
  )
    throw new Error("a field of another shape");
  if (isSudokuSolved(grid)) throw new Error("solved already");
  return { solution, initialPuzzle, grid, notes, difficulty: level, hintsUsed, notesUsed, elapsedTime };
}
