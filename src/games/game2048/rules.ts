import { pickOne, type Random } from "../frame/random";

export const BOARD_SIZE = 4;

/** Row by row; 0 is an empty cell. */
export type Board = readonly (readonly number[])[];
export type Direction = "up" | "down" | "left" | "right";

export const newBoard = (random: Random): Board => {
  const empty = Array.from({ length: BOARD_SIZE }, () => Array<number>(BOARD_SIZE).fill(0));
  return addTile(addTile(empty, random), random);
};

export function addTile(board: Board, random: Random): Board {
  const free = board.flatMap((row, y) => row.flatMap((value, x) => (value === 0 ? [{ x, y }] : [])));
  if (free.length === 0) return board;
  const place = pickOne(free, random);
  const tile = random() < 0.9 ? 2 : 4;
  return board.map((row, y) => row.map((value, x) => (x === place.x && y === place.y ? tile : value)));
}

/** Slides a line towards its beginning. What has just doubled doesn't double again. */
export function slideLine(line: readonly number[]): { line: number[]; gain: number } {
  const tiles = line.filter((value) => value !== 0);
  let gain = 0;
  for (let i = 0; i < tiles.length - 1; i++) {
    if (tiles[i] !== tiles[i + 1]) continue;
    tiles[i]! *= 2;
    gain += tiles[i]!;
    tiles.splice(i + 1, 1);
  }
  return { line: [...tiles, ...Array<number>(line.length - tiles.length).fill(0)], gain };
}

const transpose = (board: Board): Board => board.map((_, x) => board.map((row) => row[x]!));
const mirror = (board: Board): Board => board.map((row) => row.toReversed());

/** The board after everything has slid, without the new tile. */
export function slide(board: Board, direction: Direction): { board: Board; gain: number; hasMoved: boolean } {
  const isUpright = direction === "up" || direction === "down";
  const isBackwards = direction === "right" || direction === "down";
  const turned = isUpright ? transpose(board) : board;
  const lines = (isBackwards ? mirror(turned) : turned).map(slideLine);
  const slid = lines.map(({ line }) => line);
  const straight = isBackwards ? mirror(slid) : slid;
  const next = isUpright ? transpose(straight) : straight;
  return {
    board: next,
    gain: lines.reduce((sum, { gain }) => sum + gain, 0),
    hasMoved: next.some((row, y) => row.some((value, x) => value !== board[y]![x])),
  };
}

export const canMove = (board: Board): boolean =>
  board.some((row, y) =>
    row.some((value, x) => value === 0 || value === row[x + 1] || value === board[y + 1]?.[x]),
  );
