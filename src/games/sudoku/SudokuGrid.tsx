/*
 * Draws the sudoku board as nine rows of nine buttons and hands a click on one to the session as
 * the new selection. The session's store holds all the state: a change there renders the grid
 * again, and groundOf and inkOf work out each cell's colours from it. Just one cell can be reached
 * by Tab, and an effect moves the focus along when the selection changes.
 */
import { useEffect, useRef } from "react";
import { useStore } from "#/lib/store";
import { classNames } from "#/ui/classNames";
import type { SudokuSession, SudokuState } from "./game";
import { areNeighbours, isSudokuCellValid, type Place } from "./rules";

interface SudokuGridProps {
  game: SudokuSession;
  /** How a screen reader calls a cell without a digit. */
  emptyLabel: string;
}

export function SudokuGrid({ game, emptyLabel }: SudokuGridProps) {
  const state = useStore(game.state);
  const { grid, notes, selected } = state;
  const box = useRef<HTMLDivElement>(null);
  // Who went into the grid by Tab stays on the selected cell.
  useEffect(() => {
    // Without this check, a selection made while the focus is elsewhere on the page would pull it
    // into the grid. The effect runs after the render, so aria-pressed is already on the new cell.
    if (box.current?.contains(document.activeElement))
      box.current.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus({ preventScroll: true });
  }, [selected]);

  return (
    <div
      ref={box}
      role="group"
      aria-label="Sudoku"
      className="@container grid aspect-square w-full grid-cols-9 overflow-hidden rounded-small border-2 border-amber-500 bg-bg-900"
    >
      {grid.flatMap((cells, row) =>
        cells.map((digit, column) => {
          const isSelected = selected?.row === row && selected.column === column;
          // With nothing selected the top left cell takes the Tab stop; row and column are never
          // negative, so their sum is 0 only there.
          const isEntry = isSelected || (!selected && row + column === 0);
          return (
            <button
              key={`${row}-${column}`}
              type="button"
              tabIndex={isEntry ? 0 : -1}
              aria-pressed={isSelected}
              aria-label={`${row + 1}/${column + 1}: ${digit ?? emptyLabel}`}
              onClick={() => game.select({ row, column })}
              className={classNames(
                "grid aspect-square min-w-0 place-items-center border-amber-500/25 leading-none font-semibold tabular-nums -outline-offset-2",
                column > 0 && (column % 3 === 0 ? "border-l-2 border-l-amber-500" : "border-l"),
                row > 0 && (row % 3 === 0 ? "border-t-2 border-t-amber-500" : "border-t"),
                groundOf(state, { row, column }),
                inkOf(state, { row, column }),
              )}
            >
              {digit === null ? (
                <Notes digits={notes[row]![column]!} />
              ) : (
                <span className="text-[6.4cqw]">{digit}</span>
              )}
            </button>
          );
        }),
      )}
    </div>
  );
}

/**
 * The first match wins. With a 5 selected, another 5 in the same row gets the ground of equal
 * digits, not that of neighbours.
 */
function groundOf({ grid, selected }: SudokuState, place: Place): string {
  if (!selected) return "";
  if (place.row === selected.row && place.column === selected.column) return "bg-amber-700";
  const digit = grid[selected.row]![selected.column];
  // Without the null check, selecting an empty cell would light up all the other empty ones.
  if (digit !== null && grid[place.row]![place.column] === digit) return "bg-amber-500/30";
  return areNeighbours(place, selected) ? "bg-slate-400/15" : "";
}

function inkOf({ grid, initialPuzzle }: SudokuState, { row, column }: Place): string {
  // A clash goes before the origin of the digit, so a given turns red too when an entered digit
  // repeats it.
  if (!isSudokuCellValid(grid, row, column)) return "text-red-300";
  return initialPuzzle[row]![column] === null ? "text-amber-300" : "text-white";
}

/** Each digit has its own place in the cell. */
function Notes({ digits }: { digits: readonly number[] }) {
  if (digits.length === 0) return null;
  // All nine places are laid out even for a single note, so notes taken as 3, then 1 still show
  // the 1 first and the 3 third.
  return (
    <span className="grid size-full grid-cols-3 grid-rows-3 place-items-center p-[6%] text-[3cqw] font-medium text-slate-300">
      {[1, 2, 3, 4, 5, 6, 7, 8, 9].map((digit) => (
        <span key={digit}>{digits.includes(digit) && digit}</span>
      ))}
    </span>
  );
}
