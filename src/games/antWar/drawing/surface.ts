import { createCellPicture, pixel, type Scene, stamp } from "../../ants/scene";
import { ANT_WAR_SURFACE_HEIGHT, ANT_WAR_WORLD_WIDTH, HOUSE_ROOMS, NESTS } from "../tables";
import type { AntWar, AntWarAnt, AntWarFoodSource, Place, Terrain } from "../war";
import { drawHazard, drawPredator } from "./dangers";
import type { Pictures } from "./pictures";
import { ANT_WAR_CELL_SIZE as CELL, ANT_WAR_VIEW_WIDTH as COLUMNS, type Area, spot } from "./shapes";
import { drawWeather } from "./weather";

const TERRAIN: Record<Terrain, number> = {
  grass: pixel(61, 107, 61),
  rock: pixel(107, 114, 128),
  water: pixel(59, 130, 246),
  nest_black: pixel(245, 158, 11),
  nest_red: pixel(127, 29, 29),
  house_floor: pixel(212, 165, 116),
  house_wall: pixel(139, 69, 19),
};
const ROOM_SIGNS = { kitchen: "🍳", living: "🛋️", bathroom: "🚿", bedroom: "🛏️" };
const FOOD_COLORS: Record<AntWarFoodSource["type"], string> = {
  sugar: "#fff",
  seed: "#92400e",
  crumb: "#84cc16",
  dead_insect: "#84cc16",
};
const CLEAR = 0;

/** Draws the surface from column `left` on, at the top of the canvas. */
export function createSurface(scene: Scene, pictures: Pictures, area: Area) {
  const terrain = createCellPicture(COLUMNS, ANT_WAR_SURFACE_HEIGHT);
  const territory = createCellPicture(COLUMNS, ANT_WAR_SURFACE_HEIGHT);
  const trail = createCellPicture(COLUMNS, ANT_WAR_SURFACE_HEIGHT);
  const wholeField = { x: 0, y: area.top, cellPx: CELL };

  const paintCells = (war: AntWar, left: number) => {
    for (let row = 0, at = 0; row < ANT_WAR_SURFACE_HEIGHT; row++) {
      for (let column = 0; column < COLUMNS; column++, at++) {
        const cell = row * ANT_WAR_WORLD_WIDTH + left + column;
        terrain.pixels[at] = TERRAIN[war.terrain[cell]!];
        const { owner, strength } = war.territory[cell]!;
        const hold = strength > 10 ? Math.min(strength / 200, 0.3) * 255 : 0;
        territory.pixels[at] =
          hold === 0 ? CLEAR : owner === "black" ? pixel(50, 50, 50, hold) : pixel(220, 38, 38, hold);
        const food = war.foodTrail[cell]!;
        trail.pixels[at] = food > 5 ? pixel(34, 197, 94, Math.min(food / 100, 0.5) * 255) : CLEAR;
      }
    }
  };

  return (war: AntWar, left: number, now: number): void => {
    const { context } = scene;
    const onCanvas = ({ x, y }: Place): Place => ({ x: (x - left) * CELL, y: area.top + y * CELL });
    const isNear = ({ x }: Place, columns: number) => x > left - columns && x < left + COLUMNS + columns;

    paintCells(war, left);
    terrain.draw(scene, wholeField);
    for (const { type, x, y } of HOUSE_ROOMS) {
      const cell = { x: x + 2.5, y: y + 2.5 };
      if (isNear(cell, 2)) pictures.sign(ROOM_SIGNS[type], 16, onCanvas(cell));
    }
    territory.draw(scene, wholeField);
    trail.draw(scene, wholeField);

    for (const food of war.foodSources) {
      if (food.amount <= 0 || !isNear(food, 5)) continue;
      const middle = onCanvas({ x: food.x + 0.5, y: food.y + 0.5 });
      spot(scene, middle, FOOD_COLORS[food.type], (Math.min(food.amount / 20, 3) * CELL) / 2);
    }
    for (const [colony, color, sign] of NEST_SIGNS) {
      const nest = NESTS[colony];
      if (!isNear(nest, 10)) continue;
      const middle = onCanvas({ x: nest.x + 0.5, y: nest.y + 0.5 });
      context.strokeStyle = color;
      context.lineWidth = 2;
      context.beginPath();
      context.arc(middle.x, middle.y, 15 + 2 * Math.sin(now / 200), 0, 2 * Math.PI);
      context.stroke();
      pictures.sign(sign, 16, middle);
    }

    const drawAnt = (ant: AntWarAnt) => {
      if (ant.underground || !isNear(ant, 5)) return;
      const { x, y } = onCanvas(ant);
      stamp(scene, pictures.ant(ant), { x, y, dx: ant.dx, dy: ant.dy });
      if (!ant.isPlayerControlled) return;
      context.strokeStyle = "#fff";
      context.lineWidth = 2;
      context.beginPath();
      context.moveTo(x, y);
      context.lineTo(x + 15 * ant.dx, y + 15 * ant.dy);
      context.stroke();
    };
    war.ants.black.forEach(drawAnt);
    war.ants.red.forEach(drawAnt);
    for (const predator of war.predators) {
      if (isNear(predator, 5)) drawPredator(scene, pictures, predator, onCanvas(predator));
    }
    for (const hazard of war.hazards) {
      if (isNear(hazard, 10)) drawHazard(scene, pictures, hazard, onCanvas(hazard), now);
    }
    drawWeather(scene, war, area);
  };
}

const NEST_SIGNS = [
  ["black", "#fff", "🏠"],
  ["red", "#ef4444", "⚔️"],
] as const;
