import {
  ANT_WAR_SURFACE_HEIGHT as SURFACE_HEIGHT,
  ANT_WAR_UNDERGROUND_DEPTH as DEPTH,
  ANT_WAR_WORLD_WIDTH as WIDTH,
} from "./tables";
import type { Moving, Place } from "./war";

/** Asked for some ten thousand times a step; `Math.hypot` takes several times as long. */
export const distance = (from: Place, to: Place): number =>
  Math.sqrt((to.x - from.x) ** 2 + (to.y - from.y) ** 2);

export const within = (least: number, most: number, value: number): number =>
  Math.min(most, Math.max(least, value));

/** Turns towards a place, and keeps some of the old heading. */
export function turnTo(thing: Moving, place: Place, kept = 0): void {
  const away = distance(thing, place);
  if (away === 0) return;
  thing.dx = kept * thing.dx + ((1 - kept) * (place.x - thing.x)) / away;
  thing.dy = kept * thing.dy + ((1 - kept) * (place.y - thing.y)) / away;
}

/** Nobody walks faster than their kind. */
export function limitHeading(thing: Moving): void {
  const length = Math.hypot(thing.dx, thing.dy);
  if (length <= 1) return;
  thing.dx /= length;
  thing.dy /= length;
}

/** The index of the surface's cell under a place; everything that walks is held on the surface. */
export const cellUnder = ({ x, y }: Place): number => Math.floor(y) * WIDTH + Math.floor(x);

/** The strongest cell of a trail around a place, and the first of equal ones; -1 where there is none. */
export function strongestAround(trail: Float64Array, place: Place, reach: number): number {
  const column = Math.floor(place.x);
  const row = Math.floor(place.y);
  let strongest = -1;
  let most = 0;
  for (let y = Math.max(0, row - reach); y <= Math.min(SURFACE_HEIGHT - 1, row + reach); y++) {
    for (let x = Math.max(0, column - reach); x <= Math.min(WIDTH - 1, column + reach); x++) {
      const strength = trail[y * WIDTH + x]!;
      if (strength <= most) continue;
      most = strength;
      strongest = y * WIDTH + x;
    }
  }
  return strongest;
}

export const columnOf = (cell: number): number => cell % WIDTH;
export const rowOf = (cell: number): number => Math.floor(cell / WIDTH);

/** Whole cells from one corner to the other, both included. */
export interface Block {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export function blockAround(place: Place, reach: number): Block {
  const column = Math.floor(place.x);
  const row = Math.floor(place.y);
  return { left: column - reach, top: row - reach, right: column + reach, bottom: row + reach };
}

/** Changes a block's cells above or below ground; what lies outside the grid is left out. */
export function changeCells<Cell>(grid: Cell[], block: Block, change: (cell: Cell) => Cell): void {
  const rows = grid.length / WIDTH;
  for (let y = Math.max(0, block.top); y <= Math.min(rows - 1, block.bottom); y++) {
    for (let x = Math.max(0, block.left); x <= Math.min(WIDTH - 1, block.right); x++) {
      grid[y * WIDTH + x] = change(grid[y * WIDTH + x]!);
    }
  }
}

export const SURFACE_CELLS = WIDTH * SURFACE_HEIGHT;
export const UNDERGROUND_CELLS = WIDTH * DEPTH;
