/*
 * Gives each ant its turn: a behaviour chosen by its state sets the heading, then the shared end
 * of the turn shortens the heading and takes the step. Ants influence each other through the war:
 * carriers lay a food trail that foragers follow, and biting soldiers lay an alarm that other
 * soldiers follow. The player's ant takes its own path, with its heading set from outside by the
 * keys.
 */
import { resolveAntFight } from "./fights";
import {
  blockAround,
  cellUnder,
  changeCells,
  columnOf,
  distance,
  limitHeading,
  rowOf,
  strongestAround,
  turnTo,
  within,
} from "./grid";
import {
  ANT_WAR_PHEROMONE_MAX,
  ANT_WAR_SEASONS,
  ANT_WAR_SURFACE_HEIGHT,
  ANT_WAR_UNDERGROUND_DEPTH,
  ANT_WAR_WORLD_WIDTH,
  BLACK_CASTES,
  NESTS,
  RED_CASTES,
} from "./tables";
import { upgradeFactor } from "./upgrades";
import type { AntWar, AntWarAnt, Moving, Soil } from "./war";

/** How far a soldier sees, and how near it has to be to bite. */
const SIGHT = 15;
const BITE = 1.5;

export const playerAnt = (war: AntWar): AntWarAnt | undefined =>
  war.ants.black.find((ant) => ant.isPlayerControlled);

/** An ant's turn, by what it is and carries. */
export function moveAntWarAnt(war: AntWar, ant: AntWarAnt): void {
  if (ant.health <= 0 || ant.type === "queen") return;
  const stride = strideOf(war, ant);
  // Leaves before the heading is limited, so a diagonal of 1, 1 is not shortened, and before the
  // age is raised.
  if (ant.isPlayerControlled) return glide(war, ant, stride);
  if (ant.followingPlayer) follow(war, ant);
  else if (ant.type === "soldier") fight(war, ant);
  else if (ant.hasFood) carryHome(war, ant);
  else forage(war, ant);
  // Must come between behaviour and step: wandering and trails can build up a heading longer than
  // 1, which would outrun the stride.
  limitHeading(ant);
  ant.x = within(1, ANT_WAR_WORLD_WIDTH - 1, ant.x + stride * ant.dx);
  ant.y = within(1, ANT_WAR_SURFACE_HEIGHT - 1, ant.y + stride * ant.dy);
  ant.age += war.speed;
}

function strideOf(war: AntWar, { colony, type }: AntWarAnt): number {
  const speed =
    colony === "black"
      ? BLACK_CASTES[type].speed * upgradeFactor(war.upgradeLevels, "speed")
      : RED_CASTES[type].speed;
  // A caste speed of 1 at war speed 2, with the other factors at 1, gives a stride of one cell.
  return speed * 0.5 * war.speed * ANT_WAR_SEASONS[war.season].antSpeed;
}

/**
 * Chambers stay what they are, so tunnelling through them does no damage.
 */
export const dug = (soil: Soil): Soil => (soil === "solid" ? "tunnel" : soil);

/** The player's ant comes to a stop by itself, and digs its way below ground. */
function glide(war: AntWar, ant: AntWarAnt, stride: number): void {
  if (ant.underground) {
    // Opens the cells around the ant and around a point two headings ahead before it moves. The
    // soil itself does not hold it back.
    changeCells(war.underground, blockAround(ant, 1), dug);
    const ahead = { x: ant.x + 2 * ant.dx, y: ant.y + 2 * ant.dy };
    changeCells(war.underground, blockAround(ahead, 1), dug);
  }
  const [top, bottom] = ant.underground ? [0, ANT_WAR_UNDERGROUND_DEPTH] : [1, ANT_WAR_SURFACE_HEIGHT];
  ant.x = within(1, ANT_WAR_WORLD_WIDTH - 1, ant.x + 2 * stride * ant.dx);
  ant.y = within(top, bottom - 1, ant.y + 2 * stride * ant.dy);
  // Left alone, a heading of 1 fades to 0.9, 0.81 and so on, which adds up to nearly 20 strides of
  // travel.
  ant.dx *= 0.9;
  ant.dy *= 0.9;
}

function follow(war: AntWar, ant: AntWarAnt): void {
  const player = playerAnt(war);
  // Without a leader the follower keeps its last heading and walks on.
  if (!player) return;
  if (distance(ant, player) > 2) return turnTo(ant, player);
  ant.dx /= 2;
  ant.dy /= 2;
}

function fight(war: AntWar, soldier: AntWarAnt): void {
  const target = findTarget(war, soldier);
  if (target) {
    const away = distance(soldier, target);
    turnTo(soldier, target);
    // Too far to bite: the soldier has turned to its target, and the caller takes the step.
    if (away >= BITE) return;
    resolveAntFight(war, soldier, target);
    // Both colonies' soldiers read this same trail, so a bite draws friend and enemy within two
    // cells.
    strengthen(war.alarmTrail, soldier, 50);
    return;
  }
  const alarm = strongestAround(war.alarmTrail, soldier, 2);
  if (alarm < 0 || war.alarmTrail[alarm]! <= 10) return wander(war, soldier, 0.3);
  soldier.dx = (columnOf(alarm) - soldier.x) * 0.3;
  soldier.dy = (rowOf(alarm) - soldier.y) * 0.3;
}

/** The nearest enemy ant; none while a predator is nearer, which soldiers wait for. */
function findTarget(war: AntWar, soldier: AntWarAnt): AntWarAnt | undefined {
  let target: AntWarAnt | undefined;
  // Shrinks with each nearer enemy found, and afterwards also serves as the limit for predators.
  // With no enemy in sight it is still 15.
  let nearest = SIGHT;
  for (const enemy of war.ants[soldier.colony === "black" ? "red" : "black"]) {
    if (enemy.health <= 0 || enemy.underground !== soldier.underground) continue;
    const away = distance(soldier, enemy);
    if (away >= nearest) continue;
    target = enemy;
    nearest = away;
  }
  const isWarned = war.predators.some(
    (predator) => predator.health > 0 && distance(soldier, predator) < nearest,
  );
  return isWarned ? undefined : target;
}

function carryHome(war: AntWar, worker: AntWarAnt): void {
  const nest = NESTS[worker.colony];
  const away = distance(worker, nest);
  // Keeps three tenths of the old heading, so the way home bends instead of snapping round.
  turnTo(worker, nest, 0.3);
  strengthen(war.foodTrail, worker, 30);
  // The distance was measured before this turn's step, so a worker that comes within 3 cells
  // unloads on its next turn.
  if (away >= 3) return;
  worker.hasFood = false;
  war.stats[worker.colony].food += 1;
}

function forage(war: AntWar, worker: AntWarAnt): void {
  const trail = strongestAround(war.foodTrail, worker, 3);
  if (trail >= 0 && war.foodTrail[trail]! > 5) {
    // Half the old heading plus a tenth of the way to the cell: heading 1 with the trail 2 columns
    // ahead gives 0.7.
    worker.dx = 0.5 * worker.dx + (columnOf(trail) - worker.x) * 0.1;
    worker.dy = 0.5 * worker.dy + (rowOf(trail) - worker.y) * 0.1;
  } else wander(war, worker, 0.2);
  // Takes the first source in the list within reach, which need not be the nearest. The worker
  // starts for home on its next turn.
  const source = war.foodSources.find((food) => food.amount > 0 && distance(worker, food) <= 2);
  if (!source) return;
  source.amount -= 1;
  worker.hasFood = true;
}

export function wander(war: AntWar, thing: Moving, restlessness: number): void {
  // Restlessness 0.2 shifts each part of the heading by up to 0.1 either way. The shifts add up,
  // so the caller has to limit the heading.
  thing.dx += (war.random() - 0.5) * restlessness;
  thing.dy += (war.random() - 0.5) * restlessness;
}

function strengthen(trail: Float64Array, ant: AntWarAnt, by: number): void {
  const cell = cellUnder(ant);
  trail[cell] = Math.min(ANT_WAR_PHEROMONE_MAX, trail[cell]! + by);
}
