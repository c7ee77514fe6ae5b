import { pickOne, type Random } from "../frame/random";
import { type Block, type Letter, LETTERS, type Shape, STACK_PIECES, turned } from "./pieces";

export const WELL = { rows: 20, columns: 10 };

/** Row by row from the top. */
export type Board = readonly (readonly (Block | null)[])[];

export interface ActivePiece extends Block {
  type: Letter;
  shape: Shape;
  /** Where the shape's square begins in the well. */
  x: number;
  y: number;
}

/** A game as it is played and saved. */
export interface Stack {
  board: Board;
  /** None once the game is over. */
  activePiece: ActivePiece | null;
  nextPiece: Letter | null;
  score: number;
  level: number;
  lines: number;
  /** Landings in a row that cleared something. */
  comboCount: number;
  /** Milliseconds from one row to the next. */
  dropInterval: number;
}

/** What a landing cleared: the full rows, and the well as it was with them. */
export interface Clearing {
  board: Board;
  rows: readonly number[];
}

const POINTS = [0, 100, 300, 500, 800];
const LINES_A_LEVEL = 10;
/** How far a piece steps aside to find room for a turn. */
const KICKS = [0, -1, 1, -2, 2];

const emptyRow = () => Array<null>(WELL.columns).fill(null);

export function newStack(random: Random): Stack {
  const first = pickOne(LETTERS, random);
  return {
    board: Array.from({ length: WELL.rows }, emptyRow),
    activePiece: spawn(first),
    nextPiece: pickOne(LETTERS, random),
    score: 0,
    level: 1,
    lines: 0,
    comboCount: 0,
    dropInterval: dropInterval(1),
  };
}

export const dropInterval = (level: number): number => Math.max(100, 1000 - (level - 1) * 100);

export function spawn(type: Letter): ActivePiece {
  const { shape, color, glowColor } = STACK_PIECES[type];
  return { type, shape, color, glowColor, x: Math.floor((WELL.columns - shape.length) / 2), y: 0 };
}

export const cellsOf = ({
  shape,
  x,
  y,
}: Pick<ActivePiece, "shape" | "x" | "y">): { x: number; y: number }[] =>
  shape.flatMap((row, dy) => row.flatMap((block, dx) => (block ? [{ x: x + dx, y: y + dy }] : [])));

/** Beyond the walls and the floor there are no cells, so nothing fits there. */
export const fits = (board: Board, piece: Pick<ActivePiece, "shape" | "x" | "y">): boolean =>
  cellsOf(piece).every(({ x, y }) => board[y]?.[x] === null);

/** Where the piece would come to rest. */
export function restingPlace(board: Board, piece: ActivePiece): ActivePiece {
  let place = piece;
  for (;;) {
    const below = { ...place, y: place.y + 1 };
    if (!fits(board, below)) return place;
    place = below;
  }
}

export function move(stack: Stack, dx: number): Stack {
  const { board, activePiece } = stack;
  if (!activePiece) return stack;
  const moved = { ...activePiece, x: activePiece.x + dx };
  return fits(board, moved) ? { ...stack, activePiece: moved } : stack;
}

export function turn(stack: Stack): Stack {
  const { board, activePiece } = stack;
  if (!activePiece) return stack;
  const shape = turned(activePiece.shape);
  const found = KICKS.map((dx) => ({ ...activePiece, shape, x: activePiece.x + dx })).find((place) =>
    fits(board, place),
  );
  return found ? { ...stack, activePiece: found } : stack;
}

/** One row, if there is room; a piece that rests lands with the next step. */
export function softDrop(stack: Stack): Stack {
  const fallen = fall(stack);
  return fallen ? { ...fallen, score: stack.score + 1 } : stack;
}

/** Down to the ground, where the piece can still be moved until the next step. */
export function hardDrop(stack: Stack): Stack {
  const { board, activePiece, score } = stack;
  if (!activePiece) return stack;
  const rest = restingPlace(board, activePiece);
  return { ...stack, activePiece: rest, score: score + 2 * (rest.y - activePiece.y) };
}

function fall(stack: Stack): Stack | undefined {
  const { board, activePiece } = stack;
  const below = activePiece && { ...activePiece, y: activePiece.y + 1 };
  return below && fits(board, below) ? { ...stack, activePiece: below } : undefined;
}

/** What gravity does: one row down, or the piece lands and the next one comes. */
export function step(stack: Stack, random: Random): { stack: Stack; clearing?: Clearing } {
  const fallen = fall(stack);
  if (fallen || !stack.activePiece) return { stack: fallen ?? stack };
  const landed = withPiece(stack.board, stack.activePiece);
  const rows = landed.flatMap((row, y) => (row.every(Boolean) ? [y] : []));
  const scored = rows.length > 0 ? clear(stack, landed, rows) : { ...stack, board: landed, comboCount: 0 };
  const next = bringNext(scored, random);
  return rows.length > 0 ? { stack: next, clearing: { board: landed, rows } } : { stack: next };
}

function withPiece(board: Board, piece: ActivePiece): Board {
  const { color, glowColor } = piece;
  const landed = board.map((row) => [...row]);
  for (const { x, y } of cellsOf(piece)) landed[y]![x] = { color, glowColor };
  return landed;
}

function clear(stack: Stack, landed: Board, rows: readonly number[]): Stack {
  const comboCount = stack.comboCount + 1;
  const lines = stack.lines + rows.length;
  const level = Math.max(stack.level, Math.floor(lines / LINES_A_LEVEL) + 1);
  const gain = Math.floor(POINTS[rows.length]! * stack.level * (1 + (comboCount - 1) * 0.5));
  return {
    ...stack,
    board: [...rows.map(emptyRow), ...landed.filter((_, y) => !rows.includes(y))],
    score: stack.score + gain,
    level,
    lines,
    comboCount,
    dropInterval: level > stack.level ? dropInterval(level) : stack.dropInterval,
  };
}

function bringNext(stack: Stack, random: Random): Stack {
  const activePiece = spawn(stack.nextPiece ?? pickOne(LETTERS, random));
  if (!fits(stack.board, activePiece)) return { ...stack, activePiece: null };
  return { ...stack, activePiece, nextPiece: pickOne(LETTERS, random) };
}
