import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { closeGame, createGameController, offerGamesWhenIdle, openGame } from "./games";
import { createJournalState } from "./journalState";

const MINUTE = 60_000;
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test("games are offered after five quiet minutes, once, and never over an open game", () => {
  const journal = createJournalState();
  const isOffered = () => journal.get().showBoredomModal;
  const stop = offerGamesWhenIdle(journal);
  vi.advanceTimersByTime(4 * MINUTE);
  window.dispatchEvent(new Event("mousemove"));
  vi.advanceTimersByTime(4 * MINUTE);
  expect(isOffered()).toBe(false);
  openGame(journal, "gotchi");
  vi.advanceTimersByTime(MINUTE);
  expect(isOffered()).toBe(false);
  closeGame(journal, "gotchi");
  window.dispatchEvent(new Event("keydown"));
  vi.advanceTimersByTime(5 * MINUTE);
  expect(isOffered()).toBe(true);

  journal.set({ showBoredomModal: false });
  stop();
  window.dispatchEvent(new Event("keydown"));
  vi.advanceTimersByTime(10 * MINUTE);
  expect(isOffered()).toBe(false);
});

test("only the games that can cover a journal count as covering it", () => {
  const journal = createJournalState();
  const { isAnyGameOpen, openGame: cover } = createGameController(journal);
  openGame(journal, "antSim");
  expect(isAnyGameOpen()).toBe(false);
  cover("sudoku");
  expect([isAnyGameOpen(), journal.get().openGames]).toEqual([true, ["antSim", "sudoku"]]);
});
