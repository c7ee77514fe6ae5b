/** A block as the well and a saved game hold it. */
export interface Block {
  color: string;
  glowColor: string;
}

/** A square, row by row; 1 is a block. */
export type Shape = readonly (readonly number[])[];

/**
 * Each shape must be square, as turned reads rows as columns. The colours are also what a saved
 * game is checked against: changing one makes saves that hold the old colour unreadable. Using
 * satisfies keeps the seven keys as literal types, from which Letter is made.
 */
export const STACK_PIECES = {
  I: {
    shape: [
      [0, 0, 0, 0],
      [1, 1, 1, 1],
      [0, 0, 0, 0],
      [0, 0, 0, 0],
    ],
    color: "#06b6d4",
    glowColor: "rgba(6, 182, 212, 0.6)",
  },
  O: {
    shape: [
      [1, 1],
      [1, 1],
    ],
    color: "#eab308",
    glowColor: "rgba(234, 179, 8, 0.6)",
  },
  T: {
    shape: [
      [0, 1, 0],
      [1, 1, 1],
      [0, 0, 0],
    ],
    color: "#a855f7",
    glowColor: "rgba(168, 85, 247, 0.6)",
  },
  S: {
    shape: [
      [0, 1, 1],
      [1, 1, 0],
      [0, 0, 0],
    ],
    color: "#22c55e",
    glowColor: "rgba(34, 197, 94, 0.6)",
  },
  Z: {
    shape: [
      [1, 1, 0],
      [0, 1, 1],
      [0, 0, 0],
    ],
    color: "#ef4444",
    glowColor: "rgba(239, 68, 68, 0.6)",
  },
  J: {
    shape: [
      [1, 0, 0],
      [1, 1, 1],
      [0, 0, 0],
    ],
    color: "#3b82f6",
    glowColor: "rgba(59, 130, 246, 0.6)",
  },
  L: {
    shape: [
      [0, 0, 1],
      [1, 1, 1],
      [0, 0, 0],
    ],
    color: "#f97316",
    glowColor: "rgba(249, 115, 22, 0.6)",
  },
} satisfies Record<string, Block & { shape: Shape }>;

export type Letter = keyof typeof STACK_PIECES;
/**
 * Object.keys is typed as string[], hence the cast. The order follows the table above, and the
 * rules tests rely on an index into it to choose which piece is drawn.
 */
export const LETTERS = Object.keys(STACK_PIECES) as Letter[];

/** Clockwise within its square. */
export const turned = (shape: Shape): Shape =>
  shape.map((row, y) => row.map((_, x) => shape[shape.length - 1 - x]![y]!));
