/*
 * Lays the canvas out as one strip or two, one above the other, and gives back a function that
 * paints them for each frame. That function moves the shared camera object towards the player's
 * ant, rounds it to a whole column, and lets the surface and underground painters work inside
 * their clipped strips. Its return value puts the ant into the same pixel coordinates, using the
 * same rounded column.
 */
import { openScene } from "../../ants/scene";
import { within } from "../grid";
import { playerAnt } from "../moves";
import { ANT_WAR_SURFACE_HEIGHT, ANT_WAR_UNDERGROUND_DEPTH, ANT_WAR_WORLD_WIDTH } from "../tables";
import type { AntWar, Place } from "../war";
import { createPictures } from "./pictures";
import { ANT_WAR_CELL_SIZE as CELL, ANT_WAR_VIEW_WIDTH as COLUMNS, cover, drawInside } from "./shapes";
import { createSurface } from "./surface";
import { createUnderground } from "./underground";
import { drawRain } from "./weather";

export type View = "surface" | "underground" | "split";

/** The first shown column of the surface, which follows the player's ant. */
export interface Camera {
  column: number;
}

const GAP = 10;
const width = COLUMNS * CELL;
const surfaceHeight = ANT_WAR_SURFACE_HEIGHT * CELL;
const undergroundHeight = ANT_WAR_UNDERGROUND_DEPTH * CELL;

/**
 * Sets a canvas up for a view. The answer draws one picture, and tells where on the canvas the player's ant is,
 * if it can be seen there.
 */
export function openField(canvas: HTMLCanvasElement, view: View) {
  const belowTop = view === "split" ? surfaceHeight + GAP : 0;
  const above = { top: 0, width, height: surfaceHeight };
  const below = { top: belowTop, width, height: undergroundHeight };
  const height = view === "surface" ? surfaceHeight : belowTop + undergroundHeight;
  const scene = openScene(canvas, width, height);
  const pictures = createPictures(scene);
  const drawSurface = createSurface(scene, pictures, above);
  const drawUnderground = createUnderground(scene, pictures, below);

  return function drawAntWarFrame(war: AntWar, camera: Camera, now: number): Place | undefined {
    const ant = playerAnt(war);
    if (ant && !ant.underground) {
      const target = within(0, ANT_WAR_WORLD_WIDTH - COLUMNS, ant.x - COLUMNS / 2);
      // A tenth of the remaining way per frame: from column 0 towards 50 it goes to 5, then 9.5.
      // While the ant is underground or missing, the column stays as it was.
      camera.column += (target - camera.column) * 0.1;
    }
    // Has to be whole, since the ground painter uses it to index cells.
    const left = Math.round(camera.column);
    if (view !== "underground") drawInside(scene, above, () => drawSurface(war, left, now));
    if (view !== "surface") {
      drawInside(scene, below, () => drawUnderground(war, now));
      const whole = { top: 0, width, height };
      // At a time of day of 90 the black is 0.2 opaque.
      if (war.timeOfDay > 70) cover(scene, whole, `rgba(0, 0, 0, ${(war.timeOfDay - 70) / 100})`);
      if (war.isRaining) drawRain(scene, whole);
    }
    // In the split view neither comparison matches, so a living player's ant has a place there on
    // both layers.
    if (!ant || view === (ant.underground ? "surface" : "underground")) return undefined;
    return ant.underground
      ? { x: ant.x * CELL, y: belowTop + ant.y * CELL }
      : { x: (ant.x - left) * CELL, y: ant.y * CELL };
  };
}
