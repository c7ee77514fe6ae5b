/*
 * Holds one sudoku session: its state, the rules for what the user may change in it, and what a
 * solved game earns. Changes to the grid or notes go through play, which puts them into the store
 * and then either completes the game or saves it. Selection and note mode change the store alone.
 * The caller has to call tick once a second, which moves the clock and saves the time with more
 * care than a move.
 */
import { noteFlag, readStoredText, removeStored } from "#/lib/storage";
import { createStore } from "#/lib/store";
import type { Random } from "../frame/random";
import { addToCount, readCount } from "../frame/stored";
import {
  generateSudokuSolution,
  type Grid,
  isSudokuSolved,
  type Level,
  type Place,
  removeSudokuCells,
  SIZE,
} from "./rules";
import { loadGame, type RunningGame, SAVE_KEY, saveGame, saveTime } from "./savedGame";

/**
 * These fields aren't part of the saved game: saveGame picks out those of RunningGame, so the
 * whole state can be passed to it. The number of wins and the extreme level have storage keys of
 * their own.
 */
export interface SudokuState extends RunningGame {
  isCompleted: boolean;
  selected: Place | undefined;
  isTakingNotes: boolean;
  gamesWon: number;
  isExtremeUnlocked: boolean;
}

/** Solved within these seconds, a level gives an achievement. */
const QUICK: Partial<Record<Level, [seconds: number, achievement: string]>> = {
  easy: [300, "sudoku_speed_easy"],
  medium: [600, "sudoku_speed_medium"],
  hard: [1200, "sudoku_speed_hard"],
};
const LEGEND_SECONDS = 1800;

/**
 * Part seconds are dropped, so 125.9 seconds give 125. A clock that was set back gives 0 instead
 * of a negative time.
 */
const secondsSince = (time: number) => Math.max(0, Math.floor((Date.now() - time) / 1000));

function newGame(difficulty: Level, random: Random): RunningGame {
  const solution = generateSudokuSolution(random);
  const puzzle = removeSudokuCells(solution, difficulty, random);
  return {
    solution,
    initialPuzzle: puzzle,
    grid: puzzle,
    notes: puzzle.map((row) => row.map(() => [])),
    difficulty,
    hintsUsed: 0,
    notesUsed: false,
    startTime: Date.now(),
    elapsedTime: 0,
  };
}

/**
 * Copies the outer array and the one row and leaves the old ones as they were. A new game needs
 * this, since its initialPuzzle and grid start as the same array: a write in place would turn
 * entries into givens.
 */
const change = <T>(rows: readonly (readonly T[])[], { row, column }: Place, value: T) =>
  rows.with(row, rows[row]!.with(column, value));

/** Solved by thinking alone. */
export const isClean = ({ hintsUsed, notesUsed }: RunningGame): boolean => hintsUsed === 0 && !notesUsed;

export function createGame(random: Random, unlockAchievement: (id: string) => void) {
  const state = createStore<SudokuState>({
    ...(loadGame() ?? newGame("easy", random)),
    isCompleted: false,
    selected: undefined,
    isTakingNotes: false,
    gamesWon: readCount("sudoku_games_won"),
    isExtremeUnlocked: Boolean(readStoredText("sudoku_extreme_unlocked")),
  });

  /** What changes the running game is saved at once, so that closing it loses nothing. */
  const play = (patch: Partial<RunningGame>) => {
    // The store has to be set first, because complete and saveGame both read the game from it.
    state.set(patch);
    // Changes to notes carry no grid and skip the test for a solved one.
    if (patch.grid && isSudokuSolved(patch.grid)) complete();
    else saveGame(state.get());
  };

  const complete = () => {
    const { difficulty, startTime, gamesWon, isExtremeUnlocked } = state.get();
    // Counted from the start and not taken from elapsedTime, which is only as fresh as the last
    // tick.
    const seconds = secondsSince(startTime);
    const clean = isClean(state.get());
    state.set({ isCompleted: true, gamesWon: addToCount("sudoku_games_won", gamesWon) });
    // Otherwise the next session would load a game that is already over.
    removeStored(SAVE_KEY);
    if (difficulty === "hard" && clean && !isExtremeUnlocked) {
      state.set({ isExtremeUnlocked: true });
      noteFlag("sudoku_extreme_unlocked");
    }
    unlockAchievement("sudoku_master");
    const quick = QUICK[difficulty];
    // The limit itself still counts: 300 seconds are quick for an easy game, 301 aren't.
    if (quick && seconds <= quick[0]) unlockAchievement(quick[1]);
    if (difficulty !== "extreme") return;
    unlockAchievement("sudoku_extreme");
    if (clean && seconds <= LEGEND_SECONDS) unlockAchievement("sudoku_legend");
  };

  /** The selected cell, if the user may write into it. */
  const openCell = (): Place | undefined => {
    // With nothing selected, isGiven is undefined and the result is undefined as well, so callers
    // need just one check.
    const { selected, isCompleted, initialPuzzle } = state.get();
    const isGiven = selected && initialPuzzle[selected.row]![selected.column] !== null;
    return isCompleted || isGiven ? undefined : selected;
  };

  // A digit, or its removal, drops the notes of that cell; those of its neighbours stay. What
  // comes in `more` joins the same patch, so a hint and its count are saved together.
  const write = (place: Place, digit: number | null, more: Partial<RunningGame> = {}) => {
    const { grid, notes } = state.get();
    const next: Grid = change(grid, place, digit);
    play({ grid: next, notes: change(notes, place, []), ...more });
  };

  const start = (difficulty: Level = state.get().difficulty) => {
    // Comes before play, which saves the new game. The note mode isn't reset and carries over.
    state.set({ isCompleted: false, selected: undefined });
    play(newGame(difficulty, random));
  };

  return {
    state,
    start,

    enter: (digit: number) => {
      const place = openCell();
      if (!place) return;
      const { isTakingNotes, notes } = state.get();
      if (!isTakingNotes) return write(place, digit);
      const before = notes[place.row]![place.column]!;
      const after = before.includes(digit) ? before.filter((note) => note !== digit) : [...before, digit];
      // Taking a note out counts as using notes too, and the flag stays set until a new game
      // starts.
      play({ notes: change(notes, place, after), notesUsed: true });
    },

    clear: () => {
      const place = openCell();
      if (place) write(place, null);
    },

    /** Fills an empty cell; a wrong digit has to be cleared first. */
    hint: () => {
      const place = openCell();
      const { grid, solution, hintsUsed } = state.get();
      if (!place || grid[place.row]![place.column] !== null) return;
      write(place, solution[place.row]![place.column]!, { hintsUsed: hintsUsed + 1 });
    },

    select: (selected: Place) => state.set({ selected }),
    moveSelection: (rows: number, columns: number) => {
      const { selected } = state.get();
      if (!selected) return;
      // Stops at the edge instead of wrapping: one step right from column 8 stays at 8.
      const within = (at: number) => Math.min(SIZE - 1, Math.max(0, at));
      state.set({
        selected: { row: within(selected.row + rows), column: within(selected.column + columns) },
      });
    },
    toggleNotes: () => state.set({ isTakingNotes: !state.get().isTakingNotes }),

    /** Once a second. */
    tick: () => {
      const { isCompleted, startTime } = state.get();
      // Freezes the clock at the end and keeps the removed game from being stored again.
      if (isCompleted) return;
      state.set({ elapsedTime: secondsSince(startTime) });
      saveTime(state.get());
    },
  };
}

export type SudokuSession = ReturnType<typeof createGame>;
