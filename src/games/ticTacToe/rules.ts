import { pickOne, type Random } from "../frame/random";

/** The user's mark, and the computer's. */
export type Mark = "X" | "O";
export type Board = readonly (Mark | null)[];
export type Line = readonly [number, number, number];

export const EMPTY_BOARD: Board = Array<null>(9).fill(null);

/** When one move completes two of them, the first is shown. */
export const WIN_LINES: readonly Line[] = [
  [0, 1, 2],
  [3, 4, 5],
  [6, 7, 8],
  [0, 3, 6],
  [1, 4, 7],
  [2, 5, 8],
  [0, 4, 8],
  [2, 4, 6],
];

export interface Result {
  winner: Mark | "draw";
  line?: Line;
}

export function resultOf(board: Board): Result | undefined {
  for (const line of WIN_LINES) {
    const [a, b, c] = line;
    const mark = board[a];
    if (mark && mark === board[b] && mark === board[c]) return { winner: mark, line };
  }
  return board.includes(null) ? undefined : { winner: "draw" };
}

export const put = (board: Board, cell: number, mark: Mark): Board => board.with(cell, mark);

const freeCells = (board: Board): number[] => board.flatMap((mark, cell) => (mark === null ? [cell] : []));

/** What a position is worth to the computer: quick wins and slow defeats are better. */
function valueOf(board: Board, depth: number, toMove: Mark): number {
  const result = resultOf(board);
  if (result) return { O: 10 - depth, X: depth - 10, draw: 0 }[result.winner];
  const next = toMove === "O" ? "X" : "O";
  const values = freeCells(board).map((cell) => valueOf(put(board, cell, toMove), depth + 1, next));
  return toMove === "O" ? Math.max(...values) : Math.min(...values);
}

/** The computer's best cell; of equal ones the first. */
export function bestMove(board: Board): number {
  let best = { cell: -1, value: -Infinity };
  for (const cell of freeCells(board)) {
    const value = valueOf(put(board, cell, "O"), 0, "X");
    if (value > best.value) best = { cell, value };
  }
  return best.cell;
}

/** Now and then the computer errs, or nobody could ever win. */
const ERROR_SHARE = 0.15;

export const chooseAnswer = (board: Board, random: Random): number =>
  random() < ERROR_SHARE ? pickOne(freeCells(board), random) : bestMove(board);
