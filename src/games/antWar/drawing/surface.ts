/*
 * Paints one frame of the surface from back to front: ground, room signs, food, nests, ants,
 * predators, hazards, and the weather over all of them. World places go through one conversion to
 * canvas pixels, and a horizontal distance check skips what lies too far outside the window. The
 * ground and the ant pictures are kept between frames; the rest is worked out from the war on each
 * call.
 */
import { type Scene, stamp } from "../../ants/scene";
import { HOUSE_ROOMS, NESTS } from "../tables";
import type { AntWar, AntWarAnt, AntWarFoodSource, Place } from "../war";
import { drawHazard, drawPredator } from "./dangers";
import { createGround } from "./ground";
import type { Pictures } from "./pictures";
import { ANT_WAR_CELL_SIZE as CELL, ANT_WAR_VIEW_WIDTH as COLUMNS, type Area, spot } from "./shapes";
import { drawWeather } from "./weather";

const ROOM_SIGNS = { kitchen: "🍳", living: "🛋️", bathroom: "🚿", bedroom: "🛏️" };
const FOOD_COLORS: Record<AntWarFoodSource["type"], string> = {
  sugar: "#fff",
  seed: "#92400e",
  crumb: "#84cc16",
  dead_insect: "#84cc16",
};

/** Draws the surface from column `left` on. */
export function createSurface(scene: Scene, pictures: Pictures, area: Area) {
  const paintGround = createGround();

  return (war: AntWar, left: number, now: number): void => {
    const { context } = scene;
    const onCanvas = ({ x, y }: Place): Place => ({ x: (x - left) * CELL, y: area.top + y * CELL });
    // The margin lets things whose middle is outside the window still show their edge; the
    // clipping cuts off the rest.
    const isNear = ({ x }: Place, columns: number) => x > left - columns && x < left + COLUMNS + columns;

    paintGround(war, left).draw(scene, { x: 0, y: area.top, cellPx: CELL });
    for (const { type, x, y } of HOUSE_ROOMS) {
      const cell = { x: x + 2.5, y: y + 2.5 };
      if (isNear(cell, 2)) pictures.sign(ROOM_SIGNS[type], 16, onCanvas(cell));
    }
    for (const food of war.foodSources) {
      if (food.amount <= 0 || !isNear(food, 5)) continue;
      const middle = onCanvas({ x: food.x + 0.5, y: food.y + 0.5 });
      // The last argument is a radius: an amount of 20 makes a spot one cell across, radius 4 px,
      // and from 60 on it stays at three cells, radius 12 px.
      spot(scene, middle, FOOD_COLORS[food.type], (Math.min(food.amount / 20, 3) * CELL) / 2);
    }
    for (const [colony, color, sign] of NEST_SIGNS) {
      const nest = NESTS[colony];
      if (!isNear(nest, 10)) continue;
      const middle = onCanvas({ x: nest.x + 0.5, y: nest.y + 0.5 });
      context.strokeStyle = color;
      context.lineWidth = 2;
      context.beginPath();
      // The ring pulses between 13 and 17 px, driven by the clock and not by the war's steps, so
      // it goes on during a pause as long as frames are drawn.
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
      // The line is as long as the heading is strong, so it shrinks while the ant glides to a
      // stop.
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

/**
 * Stands below its use because it is read when a frame is drawn, after the module has run. `as
 * const` keeps the colony names narrow enough to index NESTS.
 */
const NEST_SIGNS = [
  ["black", "#fff", "🏠"],
  ["red", "#ef4444", "⚔️"],
] as const;
