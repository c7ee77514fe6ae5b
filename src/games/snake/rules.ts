import type { Random } from "../frame/random";

/** Cells on each side of the board. */
export const BOARD_CELLS = 30;
const FOOD_POINTS = 10;

export interface Cell {
  x: number;
  y: number;
}

const STEPS = {
  up: { x: 0, y: -1 },
  down: { x: 0, y: 1 },
  left: { x: -1, y: 0 },
  right: { x: 1, y: 0 },
};
export type Direction = keyof typeof STEPS;
const OPPOSITES: Record<Direction, Direction> = { up: "down", down: "up", left: "right", right: "left" };

export interface Snake {
  /** The head first. */
  body: readonly Cell[];
  food: Cell;
  direction: Direction;
  score: number;
  isOver: boolean;
}

export const newSnake = (): Snake => ({
  body: [{ x: 10, y: 10 }],
  food: { x: 15, y: 10 },
  direction: "right",
  score: 0,
  isOver: false,
});

const isAt =
  (a: Cell) =>
  (b: Cell): boolean =>
    a.x === b.x && a.y === b.y;

/** Only the way straight back from the last turn is refused: two quick turns may lead into the own neck. */
export const turn = (snake: Snake, direction: Direction): Snake =>
  direction === OPPOSITES[snake.direction] ? snake : { ...snake, direction };

export function step(snake: Snake, random: Random): Snake {
  const { x, y } = snake.body[0]!;
  const head = { x: x + STEPS[snake.direction].x, y: y + STEPS[snake.direction].y };
  const isOutside = [head.x, head.y].some((at) => at < 0 || at >= BOARD_CELLS);
  // The tail still lies where it is about to leave.
  if (isOutside || snake.body.some(isAt(head))) return { ...snake, isOver: true };

  const grown = [head, ...snake.body];
  if (!isAt(head)(snake.food)) return { ...snake, body: grown.slice(0, -1) };
  const score = snake.score + FOOD_POINTS;
  // A full board has no room for food: there is nothing left to reach.
  if (grown.length === BOARD_CELLS ** 2) return { ...snake, body: grown, score, isOver: true };
  return { ...snake, body: grown, score, food: newFood(grown, random) };
}

function newFood(body: readonly Cell[], random: Random): Cell {
  const somewhere = () => Math.floor(random() * BOARD_CELLS);
  for (;;) {
    const food = { x: somewhere(), y: somewhere() };
    if (!body.some(isAt(food))) return food;
  }
}

/** Milliseconds between two steps. */
export const stepPeriod = (score: number): number => 220 - Math.min(score, 100);
