/*
 * Draws the small overview of the surface in layers: territory pixels first, then food, predators
 * and nests, then the camera's frame and the player's ant on top. It reads the camera column that
 * the field moves, and changes neither the war nor the camera.
 */
import { createCellPicture, openScene, pixel } from "../../ants/scene";
import { playerAnt } from "../moves";
import { ANT_WAR_SURFACE_HEIGHT, ANT_WAR_WORLD_WIDTH, NESTS } from "../tables";
import type { AntWar, Place } from "../war";
import type { Camera } from "./field";
import { ANT_WAR_VIEW_WIDTH } from "./shapes";

const SCALE = 0.5;
const COLUMNS = ANT_WAR_WORLD_WIDTH * SCALE;
const ROWS = ANT_WAR_SURFACE_HEIGHT * SCALE;
const GROUND = pixel(17, 24, 39);
const OWNERS = { black: pixel(74, 74, 74), red: pixel(127, 29, 29) };

/** Sets a canvas up for the whole surface, half a pixel a cell. */
export function openMap(canvas: HTMLCanvasElement) {
  const scene = openScene(canvas, COLUMNS, ROWS);
  const territory = createCellPicture(COLUMNS, ROWS);
  const { context } = scene;
  const dot = ({ x, y }: Place, color: string, px: number) => {
    context.fillStyle = color;
    context.fillRect(x * SCALE - px / 2, y * SCALE - px / 2, px, px);
  };
  return (war: AntWar, camera: Camera): void => {
    // The picture is used again for each frame, so without this, cells that lost their owner would
    // keep its colour.
    territory.pixels.fill(GROUND);
    war.territory.forEach(({ owner }, cell) => {
      if (!owner) return;
      const row = Math.floor(Math.floor(cell / ANT_WAR_WORLD_WIDTH) * SCALE);
      // Four cells share a pixel, and the last owned one wins: column 7, row 5 lands on pixel 3,
      // 2.
      territory.pixels[row * COLUMNS + Math.floor((cell % ANT_WAR_WORLD_WIDTH) * SCALE)] = OWNERS[owner];
    });
    territory.draw(scene, { x: 0, y: 0, cellPx: 1 });
    for (const food of war.foodSources) if (food.amount > 0) dot(food, "#22c55e", 2);
    for (const predator of war.predators) dot(predator, "#ef4444", 2);
    dot(NESTS.black, "#facc15", 4);
    dot(NESTS.red, "#dc2626", 4);
    context.strokeStyle = "#fff";
    context.lineWidth = 1;
    // The half pixel puts the one-pixel line onto whole pixels instead of blurring it over two.
    context.strokeRect(camera.column * SCALE + 0.5, 0.5, ANT_WAR_VIEW_WIDTH * SCALE - 1, ROWS - 1);
    const ant = playerAnt(war);
    if (ant && !ant.underground) dot(ant, "#fde047", 3);
  };
}
