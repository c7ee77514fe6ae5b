/*
 * Checks the rules as pure functions: each test builds a stack, applies one or more moves and
 * looks at the stack that comes back. Wells are drawn as strings from the bottom up to the needed
 * height, and a fixed random source decides which piece is drawn. Where a move is refused, the
 * tests expect the very same object, because the game session skips updates by identity.
 */
import { expect, test } from "vitest";
import { type Letter, LETTERS, STACK_PIECES, turned } from "./pieces";
import {
  type ActivePiece,
  type Board,
  cellsOf,
  hardDrop,
  move,
  newStack,
  softDrop,
  spawn,
  type Stack,
  step,
  turn,
} from "./rules";

/** Always draws this piece. */
const only = (letter: Letter) => () => LETTERS.indexOf(letter) / LETTERS.length;

/** The lowest rows of a well, "#" for a block. */
function boardOf(...rows: string[]): Board {
  const { color, glowColor } = STACK_PIECES.O;
  // Drops as many empty rows as are drawn, so the well keeps its 20 rows.
  const empty = newStack(only("O")).board.slice(rows.length);
  return [
    ...empty,
    ...rows.map((row) => row.split("").map((cell) => (cell === "#" ? { color, glowColor } : null))),
  ];
}
/**
 * Fields that are not patched keep their values from a new game, so a patched level does not
 * change dropInterval.
 */
const stackWith = (patch: Partial<Stack>): Stack => ({ ...newStack(only("O")), ...patch });
const piece = (letter: Letter, patch: Partial<ActivePiece> = {}) => ({ ...spawn(letter), ...patch });
const places = (stack: Stack) =>
  stack.activePiece && cellsOf(stack.activePiece).map(({ x, y }) => `${x},${y}`);

test("pieces come in the middle, at the top", () => {
  expect(places(newStack(only("I")))).toEqual(["3,1", "4,1", "5,1", "6,1"]);
  expect(places(newStack(only("O")))).toEqual(["4,0", "5,0", "4,1", "5,1"]);
  expect(turned(STACK_PIECES.T.shape)).toEqual([
    [0, 1, 0],
    [0, 1, 1],
    [0, 1, 0],
  ]);
});

test("a piece that turns at the wall steps aside, and stays as it was where there is no room", () => {
  const upright = turned(STACK_PIECES.I.shape);
  const atWall = stackWith({ activePiece: piece("I", { shape: upright, x: -2, y: 5 }) });
  expect(places(turn(atWall))).toEqual(["0,7", "1,7", "2,7", "3,7"]);
  // Column 0 is open from row 2 down and the rest is full, so every sidestep meets a block.
  const shaft = stackWith({ ...atWall, board: boardOf(...Array<string>(18).fill(".#########")) });
  expect(turn(shaft)).toBe(shaft);
});

test("a dropped piece can still slide under what hangs over, and lands with the next step", () => {
  const board = boardOf("###.......", "..........", "..........");
  const dropped = hardDrop(stackWith({ board, activePiece: piece("O") }));
  // The O falls from row 0 to row 18 and earns 2 × 18 points.
  expect(dropped.score).toBe(36);
  expect(softDrop(dropped)).toBe(dropped);
  // Four steps left take the O from column 4 to column 0, below the blocks in row 17.
  const slid = [1, 2, 3, 4].reduce((stack) => move(stack, -1), dropped);
  const { stack, clearing } = step(slid, only("T"));
  expect(clearing).toBeUndefined();
  expect(stack.board.at(-1)!.slice(0, 3).map(Boolean)).toEqual([true, true, false]);
  expect(stack).toMatchObject({ comboCount: 0, activePiece: { type: "O" }, nextPiece: "T" });
});

/**
 * Stands in column 9 on the floor, in rows 16 to 19, so the next step lands it and fills each gap.
 */
const upright = piece("I", { shape: turned(STACK_PIECES.I.shape), x: 7, y: 16 });
const gap = "#########.";
// Points are multiplied by the level before the landing and by half as much again for each further
// combo: four rows at level 3 as the third combo give 800 × 3 × 2 = 4800.
test.each<[string, Partial<Stack>, string[], Partial<Stack>]>([
  ["one row", {}, [gap], { score: 100, lines: 1, comboCount: 1 }],
  ["the third in a row", { comboCount: 2 }, [gap], { score: 200, comboCount: 3 }],
  ["four rows", { level: 3, lines: 20, comboCount: 2 }, [gap, gap, gap, gap], { score: 4800, lines: 24 }],
  ["a new level", { lines: 9 }, [gap, gap], { score: 300, lines: 11, level: 2, dropInterval: 900 }],
  ["the fastest level", { lines: 139, level: 14 }, [gap], { level: 15, dropInterval: 100 }],
])("%s: score, combo and speed", (_, before, rows, after) => {
  const { stack, clearing } = step(
    stackWith({ ...before, board: boardOf(...rows), activePiece: upright }),
    only("O"),
  );
  expect(stack).toMatchObject(after);
  expect(clearing!.rows).toHaveLength(rows.length);
  // Of the I's four blocks, one goes with each cleared row.
  const left = stack.board.flat().filter(Boolean);
  expect([stack.board.length, left.length]).toEqual([20, 4 - rows.length]);
});

test("the game ends when there is no place for the next piece", () => {
  // The tower leaves rows 0 and 1 free, just enough for the O that lands there and blocks the next
  // one.
  const board = boardOf(...Array<string>(18).fill("....##...."));
  const { stack } = step(stackWith({ board, activePiece: piece("O") }), only("T"));
  expect(stack).toMatchObject({ activePiece: null, nextPiece: "O" });
});
