import { type CSSProperties, memo, type ReactNode } from "react";
import { classNames } from "#/ui/classNames";
import { useBoardScale } from "../frame/useBoardScale";
import type { Block, Shape } from "./pieces";
import { cellsOf, type Clearing, restingPlace, type Stack, WELL } from "./rules";
import "./well.css";

const STEP_PX = 21;
const FRAME_PX = 6;
const WIDTH = WELL.columns * STEP_PX - 1 + 2 * FRAME_PX;
const HEIGHT = WELL.rows * STEP_PX - 1 + 2 * FRAME_PX;

interface WellProps {
  stack: Pick<Stack, "board" | "activePiece">;
  clearing: Clearing | null;
  /** Lies over the well. */
  children: ReactNode;
}

export function Well({ stack: { board, activePiece }, clearing, children }: WellProps) {
  const { scale, frame } = useBoardScale(WIDTH, HEIGHT);
  const has = new Set(activePiece ? cellsOf(activePiece).map(({ x, y }) => y * WELL.columns + x) : []);
  const isGhost = new Set(
    // While cleared rows are still shown, the ground isn't where it seems.
    activePiece && !clearing
      ? cellsOf(restingPlace(board, activePiece)).map(({ x, y }) => y * WELL.columns + x)
      : [],
  );
  return (
    <div
      ref={frame}
      className="relative shrink-0 rounded-control outline-2 outline-line"
      style={{ width: WIDTH * scale, height: HEIGHT * scale }}
    >
      <div
        aria-hidden="true"
        className="stack-well rounded-control"
        style={{ width: WIDTH, height: HEIGHT, padding: FRAME_PX, scale }}
      >
        {(clearing?.board ?? board).flatMap((row, y) =>
          row.map((filled, x) => {
            const at = y * WELL.columns + x;
            const block = has.has(at) ? activePiece : filled;
            const ghost = !block && isGhost.has(at) ? activePiece : undefined;
            return (
              <Cell
                key={at}
                color={(block ?? ghost)?.color}
                glow={block?.glowColor}
                look={lookOf(has.has(at), block, ghost, clearing?.rows.includes(y))}
              />
            );
          }),
        )}
      </div>
      {children}
    </div>
  );
}

function lookOf(isActive: boolean, block?: Block | null, ghost?: Block | null, isMarked = false): string {
  if (ghost) return "stack-cell--ghost";
  if (!block) return "";
  return classNames("stack-cell--block", isActive && "stack-cell--active", isMarked && "stack-cell--marked");
}

interface CellProps {
  color: string | undefined;
  glow: string | undefined;
  look: string;
}

/** Of the 200 cells a step changes eight or so. */
const Cell = memo(function Cell({ color, glow, look }: CellProps) {
  return <i className={`stack-cell ${look}`} style={{ "--block": color, "--glow": glow } as CSSProperties} />;
});

/** A piece on its own, with the whole of its square. */
export const Preview = ({ piece: { shape, color, glowColor } }: { piece: Block & { shape: Shape } }) => (
  <div
    aria-hidden="true"
    className="grid size-fit gap-px forced-color-adjust-none"
    style={{ gridTemplateColumns: `repeat(${shape.length}, 12px)` }}
  >
    {shape.flatMap((row, y) =>
      row.map((isBlock, x) => (
        <i
          key={`${x}-${y}`}
          className="size-3 rounded-[3px]"
          style={isBlock ? { backgroundColor: color, boxShadow: `0 0 8px ${glowColor}` } : undefined}
        />
      )),
    )}
  </div>
);
