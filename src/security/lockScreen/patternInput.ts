import type { PatternPoints } from "#/bridge/contract/lock";

export const AREA_SIZE = 240;
export const MIN_POINTS = 4;
const MARGIN = AREA_SIZE * 0.2;
const SPACING = (AREA_SIZE - 2 * MARGIN) / 2;
const HIT_RADIUS = 28;
const STEP = 8;

interface Position {
  x: number;
  y: number;
}

/** The centres of the points, row by row. */
export const POINTS: readonly Position[] = Array.from({ length: 9 }, (_, point) => ({
  x: MARGIN + (point % 3) * SPACING,
  y: MARGIN + Math.floor(point / 3) * SPACING,
}));

const pointAt = ({ x, y }: Position) =>
  POINTS.findIndex((centre) => Math.hypot(x - centre.x, y - centre.y) <= HIT_RADIUS);

/** What a pointer comes by on its way. Of a quick one, a slow phone tells only a few places. */
function pointsBetween(from: Position, to: Position): number[] {
  const [width, height] = [to.x - from.x, to.y - from.y];
  const steps = Math.ceil(Math.hypot(width, height) / STEP);
  return Array.from({ length: steps }, (_, i) => {
    const part = (i + 1) / steps;
    return pointAt({ x: from.x + width * part, y: from.y + height * part });
  });
}

export interface PatternDrawing {
  path: PatternPoints;
  isDrawing: boolean;
  /** Where the finger or the pressed mouse is; null in a path that is drawn by keys. */
  pointer: Position | null;
}

export const NOTHING_DRAWN: PatternDrawing = { path: [], isDrawing: false, pointer: null };

/**
 * Turns presses, moves and keys into a path. It keeps the path itself: moves come faster than a view is
 * drawn, and none may be lost. A finished path stays to be seen for a moment.
 */
export function createPatternInput(
  show: (drawing: PatternDrawing) => void,
  onComplete: (points: PatternPoints) => void,
) {
  let drawing = NOTHING_DRAWN;
  let clearing: ReturnType<typeof setTimeout> | undefined;

  const change = (next: PatternDrawing) => {
    drawing = next;
    show(next);
  };
  const start = (point: number, pointer: Position | null) => {
    clearTimeout(clearing);
    change({ path: [point], isDrawing: true, pointer });
  };
  const extended = (...points: number[]) => [
    ...new Set([...drawing.path, ...points.filter((point) => point >= 0)]),
  ];
  const clear = () => {
    clearTimeout(clearing);
    change(NOTHING_DRAWN);
  };
  const finish = () => {
    if (!drawing.isDrawing) return;
    const { path } = drawing;
    const isComplete = path.length >= MIN_POINTS;
    clearTimeout(clearing);
    change({ path, isDrawing: false, pointer: null });
    clearing = setTimeout(clear, isComplete ? 500 : 200);
    if (isComplete) onComplete(path);
  };

  return {
    press: (at: Position) => {
      const point = pointAt(at);
      if (point >= 0) start(point, at);
    },
    // A mouse that only rests on the grid has no part in what the keys draw.
    move: (at: Position) => {
      const { pointer } = drawing;
      if (pointer) change({ ...drawing, path: extended(...pointsBetween(pointer, at)), pointer: at });
    },
    release: () => {
      if (drawing.pointer) finish();
    },
    /** A point named by its key. */
    join: (point: number) => {
      if (drawing.isDrawing) change({ ...drawing, path: extended(point) });
      else start(point, null);
    },
    /** The end of a path by its key. */
    finish,
    /** Answers whether there was anything to clear. */
    clear: () => {
      const hadPath = drawing.path.length > 0;
      clear();
      return hadPath;
    },
    stop: () => clearTimeout(clearing),
  };
}
