import { expect, test } from "vitest";
import { addToCount, noteBest } from "./stored";

test("another window's record and its wins stay", () => {
  localStorage.setItem("snake_highscore", "300");
  expect(noteBest("snake_highscore", 120)).toBe(300);
  expect(localStorage.getItem("snake_highscore")).toBe("300");
  expect(noteBest("snake_highscore", 310)).toBe(310);

  localStorage.setItem("sudoku_games_won", "5");
  expect(addToCount("sudoku_games_won", 2)).toBe(6);
  expect(localStorage.getItem("sudoku_games_won")).toBe("6");
});
