/*
 * Exercises the game session through its public methods, with the browser's local storage as the
 * only link between one session and the next. Storage is emptied before each test, so a second
 * call of begin sees just what the first session wrote. Time is passed in as the argument of fall,
 * so the tests need not wait for pieces to drop.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createGame } from "./game";

const KEY = "stackattack_saved_state";
const begin = (onMilestone = vi.fn()) => createGame(Math.random, onMilestone);
beforeEach(() => localStorage.clear());

/** Drops one piece after the other where it comes. */
function playToTheEnd(game: ReturnType<typeof begin>): void {
  // Starts a second ahead because a new session counts from its own performance.now(), and 1000 ms
  // is the longest drop interval, that of level 1. Pieces that nobody moves stay in columns 3 to
  // 6, so no row fills and the pile reaches the top, which sets activePiece to null.
  for (let now = performance.now() + 1000; game.state.get().stack.activePiece; now += 1000) {
    game.hardDrop();
    game.fall(now);
  }
}

test("a game closed in the middle waits, paused, until it is over", () => {
  const game = begin();
  game.left();
  game.hardDrop();
  game.fall(performance.now() + 998);
  game.save();
  const { stack } = game.state.get();
  // A first piece cannot fill a row, so these points come from the hard drop, two for each row
  // fallen.
  expect(stack.score).toBeGreaterThan(0);

  const later = begin();
  expect(later.state.get()).toMatchObject({ stack, isPaused: true, best: stack.score });
  // While paused, a move must leave the stack as it was.
  later.left();
  expect(later.state.get().stack).toEqual(stack);
  later.pause();
  playToTheEnd(later);
  expect(localStorage.getItem(KEY)).toBeNull();
  // Saving a finished game must not bring it back: the next session starts at zero and keeps just
  // the best score.
  later.save();
  expect(begin().state.get()).toMatchObject({
    isPaused: false,
    stack: { score: 0 },
    best: later.state.get().best,
  });
});

test("a level reached for the first time is noted, also one that a restored game begins with", () => {
  vi.useFakeTimers();
  const game = begin();
  // Setting the state directly goes past the code that notes levels, so 5 and 10 are still unnoted
  // when the next session restores level 12.
  game.state.set({ stack: { ...game.state.get().stack, level: 12 } });
  game.save();
  const onMilestone = vi.fn();
  begin(onMilestone);
  vi.advanceTimersByTime(100);
  vi.useRealTimers();
  expect(onMilestone).toHaveBeenCalledTimes(2);
  expect([5, 10, 20].map((level) => localStorage.getItem(`stackattack_level_${level}_achieved`))).toEqual([
    "true",
    "true",
    null,
  ]);
});

test.each<[string, (saved: Record<string, unknown>) => unknown]>([
  ["no object", () => "{"],
  ["a lower well", ({ board, ...saved }) => ({ ...saved, board: (board as []).slice(1) })],
  [
    "an unknown block",
    ({ board, ...saved }) => ({ ...saved, board: (board as []).with(0, Array(10).fill({}) as never) }),
  ],
  ["an unknown piece", (saved) => ({ ...saved, nextPiece: "Q" })],
  [
    "a piece in the wall",
    ({ activePiece, ...saved }) => ({ ...saved, activePiece: { ...(activePiece as object), x: 9 } }),
  ],
  ["a score that is no number", (saved) => ({ ...saved, score: "many" })],
])("%s: a new game takes the place of the saved one", (_, spoil) => {
  begin().save();
  // The spoiled value is turned into JSON again, so "{" is stored as a valid JSON string and is
  // refused for not being an object.
  localStorage.setItem(KEY, JSON.stringify(spoil(JSON.parse(localStorage.getItem(KEY)!))));
  expect(begin().state.get()).toMatchObject({ isPaused: false, stack: { score: 0, level: 1 } });
  expect(localStorage.getItem(KEY)).toBeNull();
});

test("a full device neither stops a game nor keeps it open", () => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  const full = vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  const game = begin();
  playToTheEnd(game);
  game.restart();
  game.save();
  // Nothing could be written, so the best score must have come through the restart in memory.
  expect(game.state.get().best).toBeGreaterThan(0);
  full.mockRestore();
});
