import type { ReactNode } from "react";
import { classNames } from "#/ui/classNames";
import { useBoardScale } from "../frame/useBoardScale";
import { BOARD_CELLS, type Cell, type Snake } from "./rules";

const CELL_PX = 20;
const BOARD_PX = BOARD_CELLS * CELL_PX;

interface BoardProps {
  snake: Pick<Snake, "body" | "food">;
  /** Lies over the board. */
  children: ReactNode;
}

export function Board({ snake: { body, food }, children }: BoardProps) {
  const { scale, frame } = useBoardScale(BOARD_PX, BOARD_PX);
  return (
    <div
      ref={frame}
      className="game-board relative shrink-0 rounded-control outline-2 outline-line"
      style={{ width: BOARD_PX * scale, height: BOARD_PX * scale }}
    >
      <div
        aria-hidden="true"
        className="absolute top-0 left-0 origin-top-left overflow-hidden rounded-control bg-black/40 forced-color-adjust-none forced-colors:bg-black"
        style={{ width: BOARD_PX, height: BOARD_PX, scale }}
      >
        <Square cell={food} className="rounded-full bg-red-500" />
        {body.map((cell, i) => (
          <Square
            key={`${cell.x}-${cell.y}`}
            cell={cell}
            className={classNames("rounded-[5px]", i === 0 ? "bg-green-300" : "bg-green-500")}
          />
        ))}
      </div>
      {children}
    </div>
  );
}

const Square = ({ cell, className }: { cell: Cell; className: string }) => (
  <i
    className={classNames("absolute size-4.5", className)}
    style={{ left: cell.x * CELL_PX, top: cell.y * CELL_PX }}
  />
);
