/*
 * Checks the sudoku rules on random puzzles and on small grids made by hand. Whether a puzzle has
 * one solution is counted by a solver of its own here, so that a mistake in the generator's search
 * can't confirm itself.
 */
import { expect, test } from "vitest";
import {
  EMPTIED,
  generateSudokuSolution,
  type Grid,
  isSudokuCellValid,
  isSudokuSolved,
  type Level,
  removeSudokuCells,
} from "./rules";

const DIGITS = [1, 2, 3, 4, 5, 6, 7, 8, 9];

/** Counts by trying cell after cell; stops at the second solution. */
function countSolutions(grid: Grid): number {
  const rows = grid.map((row) => [...row]);
  // One index walks column, row and box together. For y 4, x 7 and i 5 the box cell is row 3 + 1,
  // column 6 + 2. It is asked only about empty cells, so a digit never meets itself.
  const fits = (y: number, x: number, digit: number) =>
    rows.every((row, i) => {
      const boxCell = rows[y - (y % 3) + Math.floor(i / 3)]![x - (x % 3) + (i % 3)];
      return row[x] !== digit && rows[y]![i] !== digit && boxCell !== digit;
    });
  const search = (): number => {
    const open = rows.flatMap((row, y) =>
      row.flatMap((digit, x) =>
        digit === null ? [{ x, y, choices: DIGITS.filter((choice) => fits(y, x, choice)) }] : [],
      ),
    );
    // The cell with the fewest choices keeps the search small; one with none ends its branch with
    // a count of 0.
    const [cell] = open.toSorted((a, b) => a.choices.length - b.choices.length);
    if (!cell) return 1;
    let count = 0;
    for (const digit of cell.choices) {
      rows[cell.y]![cell.x] = digit;
      count += search();
      if (count > 1) break;
    }
    // Empties the cell again, also after an early stop, so that the caller goes on with its rows
    // unchanged.
    rows[cell.y]![cell.x] = null;
    return count;
  };
  return search();
}

test.each<[Level, number]>([
  ["easy", 46],
  ["medium", 36],
  ["hard", 26],
])("%s puzzles show %i digits and have one solution", (level, givens) => {
  // Each round deals a new random puzzle. The givens are 81 less the emptied cells, such as 81 -
  // 35 = 46.
  for (let i = 0; i < 10; i++) {
    const solution = generateSudokuSolution();
    expect(isSudokuSolved(solution)).toBe(true);
    const puzzle = removeSudokuCells(solution, level);
    expect(puzzle.flat().filter((digit) => digit !== null)).toHaveLength(givens);
    expect(countSolutions(puzzle)).toBe(1);
  }
});

test("extreme puzzles show 17 digits", () => {
  const puzzle = removeSudokuCells(generateSudokuSolution(), "extreme");
  expect(puzzle.flat().filter((digit) => digit === null)).toHaveLength(EMPTIED.extreme);
});

test("a digit clashes in its row, its column and its box", () => {
  const empty: Grid = Array.from({ length: 9 }, () => Array<null>(9).fill(null));
  const withFives = (...places: [row: number, column: number][]) =>
    places.reduce<Grid>((grid, [row, column]) => grid.with(row, grid[row]!.with(column, 5)), empty);
  // Seen from row 4, column 4, these share only the row, only the column and only the box.
  for (const other of [
    [4, 0],
    [0, 4],
    [5, 5],
  ] as const)
    expect(isSudokuCellValid(withFives([4, 4], [...other]), 4, 4)).toBe(false);
  expect(isSudokuCellValid(withFives([4, 4], [0, 0]), 4, 4)).toBe(true);
});
