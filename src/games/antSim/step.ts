import type { Random } from "../frame/random";
import { stepAnt } from "./stepAnt";
import { stepEnemy } from "./stepEnemy";
import { type AntVivEra, MOST_ANTS, newAnt, newId, type World } from "./world";

const TRAIL_LASTS = 0.995;
/** Far less than anybody smells or sees. Ever smaller numbers would slow every step down. */
const GONE = 1e-6;

export interface StepNews {
  /** Units of food that were brought home. */
  delivered: number;
  /** An enemy has just killed the last ant, for the first time in this game. */
  isColonyKilled: boolean;
}

export function step(world: World, random: Random): StepNews {
  fade(world.foodTrail);
  fade(world.homeTrail);
  const delivered = stepAnts(world, random);
  const isColonyKilled = stepEnemies(world, random);
  return { delivered, isColonyKilled };
}

function fade(trail: Float64Array): void {
  for (let i = 0; i < trail.length; i++) {
    const left = trail[i]! * TRAIL_LASTS;
    trail[i] = left < GONE ? 0 : left;
  }
}

function stepAnts(world: World, random: Random): number {
  const staying: AntVivEra[] = [];
  const born: AntVivEra[] = [];
  let delivered = 0;
  let colony = world.ants.length;
  for (const ant of world.ants) {
    const outcome = stepAnt(world, ant, random);
    if (outcome === "dies") {
      colony--;
      continue;
    }
    staying.push(ant);
    if (outcome !== "delivers") continue;
    delivered++;
    if (random() >= 0.02 || colony >= MOST_ANTS) continue;
    colony++;
    born.push(newAnt(world.nest, newId(random), random));
  }
  // Who is born takes the first step with the next one.
  world.ants = staying.concat(born);
  return delivered;
}

function stepEnemies(world: World, random: Random): boolean {
  let isColonyKilled = false;
  world.enemies = world.enemies.filter((enemy) => {
    const stays = stepEnemy(world, enemy, random);
    if (world.ants.length === 0 && !world.wasColonyKilled && enemy.killCount > 0) {
      world.wasColonyKilled = true;
      isColonyKilled = true;
    }
    return stays;
  });
  return isColonyKilled;
}
