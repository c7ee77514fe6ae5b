import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createGame } from "./game";
import { type Board, canMove, newBoard, slide, slideLine } from "./rules";

test.each([
  [[2, 2, 2, 2], [4, 4, 0, 0], 8],
  [[4, 4, 8, 0], [8, 8, 0, 0], 8],
  [[2, 0, 2, 4], [4, 4, 0, 0], 4],
  [[0, 0, 0, 2], [2, 0, 0, 0], 0],
])("%j slides to %j and gains %i", (before, line, gain) => {
  expect(slideLine(before)).toEqual({ line, gain });
});

test("each direction slides towards its own side", () => {
  const board: Board = [
    [2, 2, 4, 4],
    [0, 0, 0, 0],
    [2, 0, 0, 0],
    [0, 0, 0, 4],
  ];
  expect(slide(board, "right").board[0]).toEqual([0, 0, 4, 8]);
  expect(slide(board, "up").board.map((row) => row[0])).toEqual([4, 0, 0, 0]);
  expect(slide(board, "down").board.map((row) => row[3])).toEqual([0, 0, 0, 8]);
  const settled = slide(board, "left").board;
  expect(slide(settled, "left").hasMoved).toBe(false);
});

test("a game is over only when nothing can double any more", () => {
  const stuck = [
    [2, 4, 2, 4],
    [4, 2, 4, 2],
    [2, 4, 2, 4],
    [4, 2, 4, 2],
  ];
  expect([
    canMove(stuck),
    canMove(stuck.with(3, [4, 2, 4, 4])),
    canMove(stuck.with(0, [2, 4, 0, 4])),
  ]).toEqual([false, true, true]);
  const tiles = newBoard(() => 0.95).flat();
  expect(tiles.filter(Boolean)).toEqual([4, 4]);
});

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

/** Everything lies in the first row, and new tiles come at its end. */
function gameWith(...row: number[]) {
  const game = createGame(() => 0);
  const empty = [0, 0, 0, 0];
  game.state.set({ board: [row, empty, empty, empty] });
  return game;
}

test("a second key within 150 ms is dropped, also after a move that changed nothing", () => {
  const game = gameWith(2, 0, 0, 0);
  game.move("left");
  vi.advanceTimersByTime(100);
  game.move("right");
  expect(game.state.get().board[0]).toEqual([2, 0, 0, 0]);
  vi.advanceTimersByTime(50);
  game.move("right");
  expect(game.state.get().board[0]).toEqual([2, 0, 0, 2]);
});

test("the first 2048 of a device is celebrated once, and the best score is kept", () => {
  const game = gameWith(1024, 1024, 0, 0);
  game.move("left");
  expect(game.state.get()).toMatchObject({ hasWon: true, isOver: false, score: 2048, best: 2048 });
  expect([localStorage.getItem("reached_2048_2048"), localStorage.getItem("game2048_best_score")]).toEqual([
    "true",
    "2048",
  ]);
  game.restart();
  expect(game.state.get()).toMatchObject({ hasWon: false, score: 0, best: 2048 });
  const later = gameWith(1024, 1024, 0, 0);
  later.move("left");
  expect(later.state.get()).toMatchObject({ hasWon: false, best: 2048 });
});
