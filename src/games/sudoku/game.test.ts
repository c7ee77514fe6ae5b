/*
 * Runs whole sudoku sessions against the browser's storage with a fake clock, and checks what is
 * shown, saved and unlocked. Each session gets a real random source, so the tests look up empty
 * cells and the solution in the state instead of expecting fixed digits. Storage and the unlock
 * mock are cleared before each test, while sessions opened within one test share them.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { chance } from "../frame/random";
import { createGame, type SudokuSession } from "./game";

const unlock = vi.fn();
/**
 * A second call within a test acts like reopening the window: it starts from what the first
 * session left in storage.
 */
const open = () => createGame(chance, unlock);
const unlocked = () => unlock.mock.calls.map(([id]) => id);
const saved = () => JSON.parse(localStorage.getItem("sudoku_saved_game") ?? "null");

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  unlock.mockClear();
});
afterEach(() => vi.useRealTimers());

const emptyCells = (game: SudokuSession) =>
  game.state
    .get()
    .grid.flatMap((cells, row) =>
      cells.flatMap((digit, column) => (digit === null ? [{ row, column }] : [])),
    );

/**
 * The empty cells are listed once, before the first digit goes in. Note taking has to be off, or
 * the digits would become notes, and a wrong digit already in the grid would stay there.
 */
function solve(game: SudokuSession): void {
  const { solution } = game.state.get();
  for (const place of emptyCells(game)) {
    game.select(place);
    game.enter(solution[place.row]![place.column]!);
  }
}

test("a running game goes on where it was closed, without the time between", () => {
  const game = open();
  const [place] = emptyCells(game);
  game.select(place!);
  game.toggleNotes();
  // The second 7 takes the first one out again, so the list goes [7], [7, 3], [3], [3, 1].
  for (const digit of [7, 3, 7, 1]) game.enter(digit);
  vi.advanceTimersByTime(125_000);
  game.tick();
  // This hour passes after the last save at 125 seconds. Loading sets the start to 125 seconds
  // before now, so the next second makes 126.
  vi.advanceTimersByTime(3_600_000);
  const again = open();
  const { notes, elapsedTime, notesUsed, grid } = again.state.get();
  expect([notes[place!.row]![place!.column], elapsedTime, notesUsed]).toEqual([[3, 1], 125, true]);
  expect(grid).toEqual(game.state.get().grid);
  vi.advanceTimersByTime(1000);
  again.tick();
  expect(again.state.get().elapsedTime).toBe(126);
});

test("the clock of a forgotten window doesn't write over what another plays", () => {
  const game = open();
  game.tick();
  expect(saved()).toMatchObject({ difficulty: "easy" });
  // A JSON text in its own quotes, so that saved() can still parse it.
  localStorage.setItem("sudoku_saved_game", '"theirs"');
  game.tick();
  expect(saved()).toBe("theirs");
});

test("a solved game is counted once, and leaves nothing to go on with", () => {
  const game = open();
  // 300.999 seconds are floored to 300, which is still within the limit of the easy level.
  vi.advanceTimersByTime(300_999);
  solve(game);
  // A tick after the end must not store the finished game again.
  game.tick();
  expect(game.state.get()).toMatchObject({ isCompleted: true, gamesWon: 1 });
  expect([localStorage.getItem("sudoku_games_won"), saved()]).toEqual(["1", null]);
  expect(unlocked()).toEqual(["sudoku_master", "sudoku_speed_easy"]);

  // The solved game was removed from storage, so this opens a fresh one. At 301 seconds it misses
  // the quick achievement.
  const late = open();
  vi.advanceTimersByTime(301_000);
  solve(late);
  expect(unlocked().slice(2)).toEqual(["sudoku_master"]);
  expect(late.state.get().gamesWon).toBe(2);
});

test("a hint fills only an empty cell, and a hard game with one doesn't open the extreme level", () => {
  const game = open();
  game.start("hard");
  const [place] = emptyCells(game);
  const { row, column } = place!;
  const right = game.state.get().solution[row]![column]!;
  game.select(place!);
  // Gives a digit from 1 to 9 that is surely wrong: 4 becomes 5, and 9 becomes 1.
  game.enter((right % 9) + 1);
  game.hint();
  expect(game.state.get().hintsUsed).toBe(0);
  game.clear();
  game.hint();
  expect([game.state.get().hintsUsed, game.state.get().grid[row]![column]]).toEqual([1, right]);
  solve(game);
  expect(game.state.get().isExtremeUnlocked).toBe(false);

  // Without an argument the level stays, so this is another hard game, now with no hint counted.
  game.start();
  // Looking at the notes isn't using them.
  game.toggleNotes();
  game.toggleNotes();
  solve(game);
  expect(game.state.get().isExtremeUnlocked).toBe(true);
  expect(localStorage.getItem("sudoku_extreme_unlocked")).toBe("true");
});

test("givens stay", () => {
  const game = open();
  const { grid } = game.state.get();
  const row = grid.findIndex((cells) => cells.some(Boolean));
  game.select({ row, column: grid[row]!.findIndex(Boolean) });
  game.enter(5);
  game.clear();
  expect(game.state.get().grid).toEqual(grid);
});

// The damage is a function because saved() can be read only once the test has stored its medium
// game.
test.each([
  ["no JSON", () => "{"],
  ["no record", () => "null"],
  ["a grid of eight rows", () => JSON.stringify({ ...saved(), grid: saved().grid.slice(1) })],
  ["a digit that is a text", () => JSON.stringify({ ...saved(), solution: saved().solution.with(0, ["1"]) })],
  ["notes without lists", () => JSON.stringify({ ...saved(), notes: [] })],
  ["a level of its own", () => JSON.stringify({ ...saved(), difficulty: "toString" })],
  ["an endless time", () => JSON.stringify({ ...saved(), elapsedTime: null })],
])("a saved game with %s gives way to a new one", (_, damage) => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  // A medium game is saved first, so that an easy one with 35 empty cells can only be a new one.
  open().start("medium");
  localStorage.setItem("sudoku_saved_game", damage());
  const game = open();
  expect([game.state.get().difficulty, emptyCells(game).length]).toEqual(["easy", 35]);
  vi.advanceTimersByTime(1000);
  // The tick may write over the damaged text because loading has remembered it as the last one
  // read.
  game.tick();
  expect(saved()).toMatchObject({ difficulty: "easy", elapsedTime: 1 });
});

test("a full device stops no game", () => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  const full = vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  const game = open();
  solve(game);
  expect(game.state.get()).toMatchObject({ isCompleted: true, gamesWon: 1 });
  full.mockRestore();
});
