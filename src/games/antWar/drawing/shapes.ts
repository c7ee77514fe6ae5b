import type { Scene } from "../../ants/scene";
import type { Place } from "../war";

/** Pixels of a cell on the field. */
export const ANT_WAR_CELL_SIZE = 8;
export const ANT_WAR_VIEW_WIDTH = 100;

export function spot({ context }: Scene, { x, y }: Place, color: string, wide: number, high = wide): void {
  context.fillStyle = color;
  context.beginPath();
  context.ellipse(x, y, wide, high, 0, 0, 2 * Math.PI);
  context.fill();
}

/** A part of the canvas: nothing that is drawn there reaches beyond it. */
export interface Area {
  top: number;
  width: number;
  height: number;
}

export function drawInside({ context }: Scene, { top, width, height }: Area, draw: () => void): void {
  context.save();
  context.beginPath();
  context.rect(0, top, width, height);
  context.clip();
  draw();
  context.restore();
}

export function cover({ context }: Scene, { top, width, height }: Area, color: string): void {
  context.fillStyle = color;
  context.fillRect(0, top, width, height);
}
