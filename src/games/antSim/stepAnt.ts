/*
 * Moves one ant by one step, changing the ant and the world in place. The cell it stands on is
 * dealt with first: it may die, take food or deliver. Then it marks that cell, and either chases
 * an enemy or follows a trail. Ants with food lay the trail that empty ones follow, and the other
 * way round, so the two kinds of walk guide each other. Enemies use the same search and heading.
 */
import type { Random } from "../frame/random";
import { type AntLevel, antLevelInfo, antXpForLevel } from "./tables";
import { type AntVivEra, clamp, COLUMNS, indexOf, isInside, type Walker, type World } from "./world";

/** Where an ant smells: these turns from where it goes, at these distances. */
const SNIFFS = [-0.8, -0.4, 0, 0.4, 0.8].map((turn) => ({ turn, cos: Math.cos(turn), sin: Math.sin(turn) }));
/**
 * With five turns this makes 15 places to smell in each step.
 */
const REACHES = [2, 4, 6];
const STRIDE = 0.5;
const STRONGEST = 100;

/** Ways around a wall, in the order in which they are tried. */
const DETOURS = [90, -90, 45, -45, 135, -135, 180].map((degrees) => (degrees * Math.PI) / 180);
const RANDOM_DETOURS = 16;

/** One step of one ant. "delivers": it has just brought food home. */
export function stepAnt(world: World, ant: AntVivEra, random: Random): "dies" | "delivers" | "stays" {
  // Comes first, because it pulls the ant inside before its position is used as an index.
  keepOffEdge(ant);
  const at = indexOf(ant.x, ant.y);
  const kind = world.cells[at];
  if (kind === "danger") return "dies";
  if (kind === "food" && !ant.hasFood) takeFood(world, ant, at);
  const outcome = kind === "nest" && ant.hasFood ? "delivers" : "stays";
  if (outcome === "delivers") deliver(world, ant);
  layTrail(world, ant, at);

  // Read after the delivery, so a level just gained already counts for this move.
  const level = antLevelInfo(ant.level);
  // A chase takes the place of the walk, but food delivered in this step is still reported.
  if (chase(world, ant, level, random)) return outcome;
  const angle = chooseWay(world, ant, random);
  walk(world, ant, { angle, stride: STRIDE * level.speed, random });
  turnInAtEdge(ant);
  return outcome;
}

/**
 * Points the heading inwards whatever its sign was. At x = 3 with heading (-0.6, 0.8), dx becomes
 * 1.1, and scaled to length 1 the heading is about (0.81, 0.59).
 */
function keepOffEdge(ant: AntVivEra): void {
  if (ant.x < 5) {
    ant.dx = Math.abs(ant.dx) + 0.5;
  } else if (ant.x > 75) {
    ant.dx = -Math.abs(ant.dx) - 0.5;
  }
  if (ant.y < 5) {
    ant.dy = Math.abs(ant.dy) + 0.5;
  } else if (ant.y > 55) {
    ant.dy = -Math.abs(ant.dy) - 0.5;
  }
  scaleHeading(ant);
  ant.x = clamp(ant.x, 2, 77);
  ant.y = clamp(ant.y, 2, 57);
}

/**
 * After a walk the ant ends between 4 and 75 across and 4 and 55 down: from x = 3.2 it is set to
 * 4, from 3.8 to 4.3.
 */
function turnInAtEdge(ant: AntVivEra): void {
  if (ant.x < 4) {
    ant.dx = Math.abs(ant.dx) + 0.8;
    ant.x = Math.max(4, ant.x + 0.5);
  } else if (ant.x > 75) {
    ant.dx = -Math.abs(ant.dx) - 0.8;
    ant.x = Math.min(75, ant.x - 0.5);
  }
  if (ant.y < 4) {
    ant.dy = Math.abs(ant.dy) + 0.8;
    ant.y = Math.max(4, ant.y + 0.5);
  } else if (ant.y > 55) {
    ant.dy = -Math.abs(ant.dy) - 0.8;
    ant.y = Math.min(55, ant.y - 0.5);
  }
  scaleHeading(ant);
}

function scaleHeading(walker: Walker): void {
  const length = Math.hypot(walker.dx, walker.dy);
  // Whoever goes nowhere goes to the right.
  walker.dx = length > 0 ? walker.dx / length : 1;
  walker.dy = length > 0 ? walker.dy / length : 0;
}

/**
 * The way back starts along the way it came, where its own trail lies.
 */
function turnBack(ant: AntVivEra): void {
  ant.dx = -ant.dx;
  ant.dy = -ant.dy;
}

function takeFood(world: World, ant: AntVivEra, at: number): void {
  ant.hasFood = true;
  turnBack(ant);
  const source = world.foodSources.find(({ x, y }) => indexOf(x, y) === at);
  // Ends here while the source has units left. Food without a source lasts for one unit: nothing
  // is filtered out, and the cell is emptied.
  if (source && --source.amount > 0) return;
  world.foodSources = world.foodSources.filter((other) => other !== source);
  world.cells[at] = "empty";
}

function deliver(world: World, ant: AntVivEra): void {
  ant.hasFood = false;
  world.foodCollected++;
  ant.xp++;
  // One delivery lifts an ant by one level at most, and experience beyond the price is dropped.
  if (ant.xp >= antXpForLevel(ant.level + 1)) {
    ant.level++;
    ant.xp = 0;
  }
  turnBack(ant);
}

function layTrail(world: World, { hasFood }: AntVivEra, at: number): void {
  const x = at % COLUMNS;
  const y = Math.floor(at / COLUMNS);
  // No trail near the edge, so nothing draws ants there.
  if (x <= 3 || x >= 77 || y <= 3 || y >= 57) return;
  const trail = hasFood ? world.foodTrail : world.homeTrail;
  trail[at] = Math.min(STRONGEST, trail[at]! + (hasFood ? 20 : 15));
}

/** Whoever carries nothing may go for an enemy in sight. */
function chase(world: World, ant: AntVivEra, { speed }: AntLevel, random: Random): boolean {
  if (ant.hasFood || world.enemies.length === 0) return false;
  // Sight grows with the level: 8.5 cells at level 1, 18 at level 20.
  const enemy = nearest(world.enemies, ant, 8 + 0.5 * ant.level);
  // The chance is 0.35 at level 1 and stops growing at level 10 with 0.8. No roll is used up when
  // no enemy is in sight.
  if (!enemy || random() >= Math.min(0.3 + 0.05 * ant.level, 0.8)) return false;
  headFor(ant, enemy);
  const x = clamp(ant.x + ant.dx * 0.6 * speed, 1, 78);
  const y = clamp(ant.y + ant.dy * 0.6 * speed, 1, 58);
  if (isPassable(world, x, y)) {
    ant.x = x;
    ant.y = y;
  }
  // Also when the way was blocked: the ant then waits, facing the enemy.
  return true;
}

/** The nearest one closer than `reach`; of equally near ones the first. */
export function nearest<T extends Walker>(
  all: readonly T[],
  { x, y }: Walker,
  reach = Infinity,
): T | undefined {
  let found: T | undefined;
  // Squares are compared, which spares the roots; infinity squared is still infinity.
  let least = reach * reach;
  for (const one of all) {
    const distance = (one.x - x) ** 2 + (one.y - y) ** 2;
    if (distance >= least) continue;
    least = distance;
    found = one;
  }
  return found;
}

export function headFor(walker: Walker, target: Walker): void {
  const dx = target.x - walker.x;
  const dy = target.y - walker.y;
  const distance = Math.hypot(dx, dy);
  // On the very spot the old heading stays; dividing by 0 would make it NaN.
  if (distance === 0) return;
  walker.dx = dx / distance;
  walker.dy = dy / distance;
}

/**
 * For chases and detours danger blocks like a wall. A plain step in `walk` asks about walls only,
 * so ants do run into danger.
 */
const isPassable = ({ cells }: World, x: number, y: number): boolean => {
  if (!isInside(x, y)) return false;
  const kind = cells[indexOf(x, y)];
  return kind !== "wall" && kind !== "danger";
};

/** After the strongest trail ahead; with food also towards the nest. */
function chooseWay(world: World, ant: AntVivEra, random: Random): number {
  // A trail of 20 at a turn of 0.4 turns the ant by 0.4 * 20 / 50 = 0.16, give or take 0.1. From
  // 30 on the factor stays 0.6. With nothing above 2 to smell it wanders by up to 0.5 either way.
  const { best, turn } = sniff(world, ant);
  const heading = Math.atan2(ant.dy, ant.dx);
  const angle =
    best > 2
      ? heading + turn * Math.min(0.6, best / 50) + (random() - 0.5) * 0.2
      : heading + (random() - 0.5);
  if (!ant.hasFood) return angle;
  // Angles that meet at the back wrap around: that is why loaded ants now and then take a bend.
  return 0.3 * angle + 0.7 * Math.atan2(world.nest.y - ant.y, world.nest.x - ant.x);
}

function sniff({ cells, homeTrail, foodTrail }: World, ant: AntVivEra): { best: number; turn: number } {
  const trail = ant.hasFood ? homeTrail : foodTrail;
  let best = 0;
  let bestTurn = 0;
  for (const { turn, cos, sin } of SNIFFS) {
    // The heading rotated by the turn, with the sine and cosine worked out beforehand.
    const dx = ant.dx * cos - ant.dy * sin;
    const dy = ant.dx * sin + ant.dy * cos;
    for (const reach of REACHES) {
      const x = ant.x + dx * reach;
      const y = ant.y + dy * reach;
      if (!isInside(x, y)) continue;
      const at = indexOf(x, y);
      // Of equally strong places the first one wins. Only the place itself is checked, so a trail
      // behind a wall can still be smelled.
      if (trail[at]! <= best || cells[at] === "wall") continue;
      best = trail[at]!;
      bestTurn = turn;
    }
  }
  return { best, turn: bestTurn };
}

function walk(
  world: World,
  ant: AntVivEra,
  { angle, stride, random }: { angle: number; stride: number; random: Random },
): void {
  setHeading(ant, angle);
  const x = clamp(ant.x + ant.dx * stride, 0.5, 78.5);
  const y = clamp(ant.y + ant.dy * stride, 0.5, 58.5);
  if (world.cells[indexOf(x, y)] !== "wall") {
    ant.x = x;
    ant.y = y;
    return;
  }
  const tryWay = (way: number, reach: number): boolean => {
    // Looks farther ahead than the half cell it then moves.
    if (!isPassable(world, ant.x + Math.cos(way) * reach, ant.y + Math.sin(way) * reach)) return false;
    setHeading(ant, way);
    ant.x += ant.dx * STRIDE;
    ant.y += ant.dy * STRIDE;
    return true;
  };
  if (DETOURS.some((turn) => tryWay(angle + turn, 0.75))) return;
  for (let i = 0; i < RANDOM_DETOURS; i++) if (tryWay(random() * 2 * Math.PI, 1)) return;
  // Walled in: it is let out.
  turnBack(ant);
  // This one step doesn't look at what is there, or the ant would stay stuck.
  ant.x = clamp(ant.x + ant.dx, 3, 76);
  ant.y = clamp(ant.y + ant.dy, 3, 56);
}

function setHeading(ant: AntVivEra, angle: number): void {
  ant.dx = Math.cos(angle);
  ant.dy = Math.sin(angle);
}
