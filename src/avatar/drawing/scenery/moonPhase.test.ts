/*
 * Checks the phase on both sides of its borders, and the hours at which night starts and ends.
 */
import { expect, test } from "vitest";
import { isNight, moonPhase } from "./moonPhase";

/**
 * Has to equal the reference moment in moonPhase.ts, or the days below count from elsewhere.
 */
const NEW_MOON = Date.UTC(2026, 0, 18, 20, 52);

// The first and last rows cover the wrap before and after one cycle.
test.each([
  [-1, 7],
  [0, 0],
  [1.84, 0],
  [1.86, 1],
  [5.51, 2],
  [9.21, 3],
  [13.7, 3],
  [13.8, 4],
  [15.7, 4],
  [15.8, 5],
  [20.31, 6],
  [24.01, 7],
  [29.5, 7],
  [29.6, 0],
])("%f days after a new moon the phase is %i", (days, phase) => {
  expect(moonPhase(new Date(NEW_MOON + days * 86_400_000))).toBe(phase);
});

test("the night lasts from six to six", () => {
  // Built from local time, because isNight reads local hours.
  const at = (hours: number, minutes: number) => isNight(new Date(2026, 5, 1, hours, minutes));
  expect([at(17, 59), at(18, 0), at(5, 59), at(6, 0)]).toEqual([false, true, true, false]);
});
