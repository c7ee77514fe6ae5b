import { chance, type Random, shuffle } from "../frame/random";

export const SIZE = 9;

/** Row by row; null is an empty cell. */
export type Grid = readonly (readonly (number | null)[])[];
export type Solution = readonly (readonly number[])[];

/** How many cells each level empties. */
export const EMPTIED = { easy: 35, medium: 45, hard: 55, extreme: 64 } as const;
export type Level = keyof typeof EMPTIED;
export const LEVELS = Object.keys(EMPTIED) as Level[];

const DIGITS = [1, 2, 3, 4, 5, 6, 7, 8, 9];
const CELLS = Array.from({ length: SIZE * SIZE }, (_, cell) => cell);
const ORDERS_AT_MOST = 10;

/** The cells that may not hold the same digit as this one. */
const PEERS = CELLS.map((cell) => {
  const [row, column] = placeOf(cell);
  return CELLS.filter((other) => {
    const [otherRow, otherColumn] = placeOf(other);
    const isSameBox = boxOf(row, column) === boxOf(otherRow, otherColumn);
    return other !== cell && (row === otherRow || column === otherColumn || isSameBox);
  });
});

function placeOf(cell: number): [row: number, column: number] {
  return [Math.floor(cell / SIZE), cell % SIZE];
}

function boxOf(row: number, column: number): number {
  return Math.floor(row / 3) * 3 + Math.floor(column / 3);
}

const toRows = <T>(cells: readonly T[]): T[][] =>
  DIGITS.map((_, row) => cells.slice(row * SIZE, (row + 1) * SIZE));

/** The digits that a cell may still hold. */
function choicesFor(cells: readonly (number | null)[], cell: number): number[] {
  let taken = 0;
  for (const peer of PEERS[cell]!) taken |= 1 << (cells[peer] ?? 0);
  return DIGITS.filter((digit) => !(taken & (1 << digit)));
}

const fits = (cells: readonly (number | null)[], cell: number, digit: number) =>
  PEERS[cell]!.every((peer) => cells[peer] !== digit);

/** A random full grid. */
export function generateSudokuSolution(random: Random = chance): Solution {
  const cells = CELLS.map((): number | null => null);
  const fill = (cell: number): boolean => {
    if (cell === cells.length) return true;
    for (const digit of shuffle(DIGITS, random)) {
      if (!fits(cells, cell, digit)) continue;
      cells[cell] = digit;
      if (fill(cell + 1)) return true;
    }
    cells[cell] = null;
    return false;
  };
  fill(0);
  return toRows(cells as number[]);
}

/**
 * Empties as many cells as the level asks for. All but extreme puzzles keep one solution, so that thinking
 * leads to the end; the 17 digits of an extreme one are left by chance and have many.
 */
export function removeSudokuCells(solution: Solution, level: Level, random: Random = chance): Grid {
  const full = solution.flat();
  if (level === "extreme") {
    const emptied = new Set(shuffle(CELLS, random).slice(0, EMPTIED.extreme));
    return toRows(full.map((digit, cell) => (emptied.has(cell) ? null : digit)));
  }
  let best: (number | null)[] = full;
  for (let order = 0; order < ORDERS_AT_MOST && countEmpty(best) < EMPTIED[level]; order++) {
    const cells = emptyInOrder(full, shuffle(CELLS, random), EMPTIED[level]);
    if (countEmpty(cells) > countEmpty(best)) best = cells;
  }
  return toRows(best);
}

const countEmpty = (cells: readonly (number | null)[]) => cells.filter((digit) => digit === null).length;

function emptyInOrder(full: readonly number[], order: readonly number[], count: number): (number | null)[] {
  const cells: (number | null)[] = [...full];
  let left = count;
  for (const cell of order) {
    if (left === 0) break;
    cells[cell] = null;
    // A second solution would have another digit here: until now there was only one.
    const hasSecond = choicesFor(cells, cell).some(
      (digit) => digit !== full[cell] && canSolve(cells.with(cell, digit)),
    );
    if (hasSecond) cells[cell] = full[cell]!;
    else left--;
  }
  return cells;
}

/** Goes on at the cell with the fewest choices. Writes into `cells`. */
function canSolve(cells: (number | null)[]): boolean {
  let next: { cell: number; choices: number[] } | undefined;
  for (const cell of CELLS) {
    if (cells[cell] !== null) continue;
    const choices = choicesFor(cells, cell);
    if (choices.length === 0) return false;
    if (!next || choices.length < next.choices.length) next = { cell, choices };
    if (choices.length === 1) break;
  }
  if (!next) return true;
  for (const digit of next.choices) {
    cells[next.cell] = digit;
    if (canSolve(cells)) return true;
  }
  cells[next.cell] = null;
  return false;
}

/** Whether a cell is empty, or alone with its digit in its row, column and box. */
export function isSudokuCellValid(grid: Grid, row: number, column: number): boolean {
  const digit = grid[row]![column]!;
  return digit === null || fits(grid.flat(), row * SIZE + column, digit);
}

/** Any full grid that breaks no rule counts, also one that the puzzle wasn't made from. */
export function isSudokuSolved(grid: Grid): boolean {
  const cells = grid.flat();
  return cells.every((digit, cell) => digit !== null && fits(cells, cell, digit));
}

/** Whether two cells share a row, a column or a box. */
export const areNeighbours = (a: Place, b: Place): boolean =>
  a.row === b.row || a.column === b.column || boxOf(a.row, a.column) === boxOf(b.row, b.column);

export interface Place {
  row: number;
  column: number;
}
