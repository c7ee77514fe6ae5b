/*
 * Checks the computer's best answers on boards written as text, then plays whole sessions with a
 * fake clock and a random source that makes the computer err. The answers come after a delay, so
 * the session tests have to move the clock between two moves.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createGame } from "./game";
import { bestMove, type Board, EMPTY_BOARD, put, resultOf } from "./rules";

/**
 * One character for each cell, row by row; whatever isn't X or O is a free cell.
 */
const read = (text: string): Board =>
  Array.from(text, (mark) => (mark === "X" || mark === "O" ? mark : null));

test.each([
  ["a corner by the centre", "X........", 4],
  ["the centre by the first corner", "....X....", 0],
  ["an edge by the first corner", ".X.......", 0],
  ["two in a row by its own win, before blocking", "XX.OO.X..", 5],
])("the computer's best answer to %s", (_, board, answer) => {
  expect(bestMove(read(board))).toBe(answer);
});

test("of two lines at once the first is shown, and nobody beats the best answers", () => {
  // X holds both the top row and the left column here, and the row is the one expected.
  expect(resultOf(read("XXXXOOXOO"))).toEqual({ winner: "X", line: [0, 1, 2] });
  // Tries each free cell for X, lets the computer answer and goes on from there, so all games from
  // the given board are played to their end.
  const playAll = (board: Board): void => {
    board.forEach((mark, cell) => {
      if (mark) return;
      const mine = put(board, cell, "X");
      expect(resultOf(mine)?.winner).not.toBe("X");
      // A finished board needs no answer; bestMove is asked only while the game goes on.
      if (resultOf(mine)) return;
      const answered = put(mine, bestMove(mine), "O");
      if (!resultOf(answered)) playAll(answered);
    });
  };
  playAll(put(put(EMPTY_BOARD, 0, "X"), 4, "O"));
});

const unlock = vi.fn();
beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  unlock.mockClear();
});
afterEach(() => vi.useRealTimers());

/** The computer errs each time, into the last free cell. */
function erring() {
  let draws = 0;
  return createGame(() => (draws++ % 2 === 0 ? 0.1 : 0.999), unlock);
}
/**
 * The erring computer takes cells 8 and 7, so nothing stops X on 0, 1 and 2. Without the wait, the
 * next move would come before the answer and be ignored.
 */
function win(game: ReturnType<typeof createGame>): void {
  for (const cell of [0, 1, 2]) {
    game.play(cell);
    vi.advanceTimersByTime(500);
  }
}

test("wins are counted and kept, the first and the tenth with an achievement", () => {
  localStorage.setItem("tictactoe_player_score", "8");
  // A stored score that isn't a number counts as 0.
  localStorage.setItem("tictactoe_computer_score", "many");
  const game = erring();
  expect(game.state.get().scores).toEqual({ X: 8, O: 0 });
  win(game);
  game.restart();
  win(game);
  expect(localStorage.getItem("tictactoe_player_score")).toBe("10");
  expect(unlock.mock.calls).toEqual([["tictactoe_win_1"], ["tictactoe_win_10"]]);
  game.resetScores();
  game.restart();
  win(game);
  expect(localStorage.getItem("tictactoe_player_score")).toBe("1");
  // The count starts again at 1 after the reset, but the first win isn't reported a second time.
  expect(unlock).toHaveBeenCalledTimes(2);
});

test("an answer that is still to come doesn't land on a new board", () => {
  const game = erring();
  game.play(0);
  game.play(1);
  expect(game.state.get().board.filter(Boolean)).toEqual(["X"]);
  game.restart();
  vi.advanceTimersByTime(500);
  expect(game.state.get()).toMatchObject({ board: EMPTY_BOARD, toMove: "X" });
});
