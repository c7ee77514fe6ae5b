import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createPatternInput, NOTHING_DRAWN, type PatternDrawing } from "./patternInput";

let shown: PatternDrawing;
let completed: number[][];
let input: ReturnType<typeof createPatternInput>;

beforeEach(() => {
  vi.useFakeTimers();
  shown = NOTHING_DRAWN;
  completed = [];
  input = createPatternInput(
    (drawing) => (shown = drawing),
    (points) => completed.push(points),
  );
});
afterEach(() => {
  vi.useRealTimers();
});

const draw = (...stops: [x: number, y: number][]) => {
  const [[x, y] = [0, 0], ...rest] = stops;
  input.press({ x, y });
  for (const [x, y] of rest) input.move({ x, y });
};

test("a drag joins what it comes near, each point once", () => {
  draw([50, 45], [120, 70], [192, 48], [192, 120], [192, 48], [150, 90]);
  expect(shown.path).toEqual([0, 1, 2, 5]);
  expect(shown.pointer).toEqual({ x: 150, y: 90 });
  input.release();
  expect(completed).toEqual([[0, 1, 2, 5]]);
  vi.advanceTimersByTime(499);
  expect(shown.path).toHaveLength(4);
  vi.advanceTimersByTime(1);
  expect(shown).toEqual(NOTHING_DRAWN);
});

test("a quick finger joins also what lies between two places that a slow phone tells of", () => {
  draw([48, 48], [160, 50], [190, 60], [192, 192]);
  expect(shown.path).toEqual([0, 1, 2, 5, 8]);
  draw([48, 48], [192, 120], [48, 192]);
  expect(shown.path).toEqual([0, 5, 6]);
});

test("a press beside the points starts nothing, and three points are too few", () => {
  draw([84, 84], [120, 120]);
  expect(shown.path).toEqual([]);
  draw([48, 48], [120, 48], [192, 48]);
  input.release();
  input.release();
  expect(shown).toMatchObject({ path: [0, 1, 2], isDrawing: false });
  vi.advanceTimersByTime(200);
  expect(shown.path).toEqual([]);
  expect(completed).toEqual([]);
});

test("a mouse that rests on the grid changes nothing in a path drawn by keys", () => {
  for (const point of [0, 1, 2]) input.join(point);
  input.move({ x: 120, y: 192 });
  input.release();
  input.join(5);
  input.finish();
  expect(completed).toEqual([[0, 1, 2, 5]]);
});

test("a new path keeps its points when it begins before the last one is cleared", () => {
  for (const point of [0, 1, 2, 5]) input.join(point);
  input.finish();
  vi.advanceTimersByTime(300);
  draw([48, 192], [120, 192]);
  vi.advanceTimersByTime(1000);
  expect(shown.path).toEqual([6, 7]);
});
