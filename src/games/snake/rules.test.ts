import { expect, test, vi } from "vitest";
import { BOARD_CELLS, type Cell, newSnake, type Snake, step, stepPeriod, turn } from "./rules";

const corner = () => 0;
const steps = (snake: Snake, count: number): Snake =>
  Array.from({ length: count }).reduce<Snake>((current) => step(current, corner), snake);

test("five steps lead to the first food, which makes the snake longer and faster", () => {
  const fed = steps(newSnake(), 5);
  expect(fed).toMatchObject({ score: 10, food: { x: 0, y: 0 }, isOver: false });
  expect(fed.body).toEqual([
    { x: 15, y: 10 },
    { x: 14, y: 10 },
  ]);
  expect([0, 10, 100, 500].map(stepPeriod)).toEqual([220, 210, 120, 120]);
});

test("only the way back from the last turn is refused, not from the last step", () => {
  const snake = newSnake();
  expect(turn(snake, "left")).toBe(snake);
  const { body } = step(turn(turn(snake, "up"), "left"), corner);
  expect(body).toEqual([{ x: 9, y: 10 }]);
});

const square: Cell[] = [
  { x: 5, y: 5 },
  { x: 6, y: 5 },
  { x: 6, y: 6 },
  { x: 5, y: 6 },
];
test.each<[string, Partial<Snake>]>([
  ["the wall", { body: [{ x: BOARD_CELLS - 1, y: 3 }], direction: "right" }],
  ["the wall above", { body: [{ x: 3, y: 0 }], direction: "up" }],
  ["the tail that is about to leave", { body: square, direction: "down" }],
])("%s ends the game and leaves the snake as it was", (_, state) => {
  const snake = { ...newSnake(), ...state };
  expect(step(snake, corner)).toEqual({ ...snake, isOver: true });
});

test("food comes only where the snake isn't, and a full board ends the game", () => {
  const random = vi.fn().mockReturnValueOnce(0.5).mockReturnValueOnce(0.34).mockReturnValue(0.9);
  const before = steps(newSnake(), 4);
  expect(step(before, random).food).toEqual({ x: 27, y: 27 });

  const cells = Array.from({ length: BOARD_CELLS ** 2 }, (_, i) => ({
    x: i % BOARD_CELLS,
    y: Math.floor(i / BOARD_CELLS),
  }));
  const [food, ...body] = cells as [Cell, ...Cell[]];
  const full = step({ ...newSnake(), body, food, direction: "left" }, corner);
  expect([full.isOver, full.body.length]).toEqual([true, 900]);
});
