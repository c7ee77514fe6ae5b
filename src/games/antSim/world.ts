/** The sandbox's world. It is changed in place, 30 times a second; nothing here knows a screen. */
import type { Random } from "../frame/random";
import { ENEMY_TYPES, type EnemySize } from "./tables";

export const COLUMNS = 80;
export const ROWS = 60;
export const MOST_ANTS = 500;
/**
 * Counts enemies of any origin, but only letEnemyArrive obeys it; applyTool can place more by
 * hand.
 */
const MOST_ARRIVING_ENEMIES = 8;
const FIRST_ANTS = 50;
const FOOD_IN_A_CELL = 50;
export const BATCH_PRICE = 1000;
const BATCH = 20;
/**
 * Middles of the food patches. A reach of 2 makes each one 5 by 5 cells, so a new world holds 4 *
 * 25 * 50 = 5000 food.
 */
const PATCHES = [
  [15, 15],
  [65, 15],
  [15, 45],
  [65, 45],
] as const;

export const CELL_KINDS = ["empty", "nest", "food", "wall", "danger"] as const;
export type CellKind = (typeof CELL_KINDS)[number];

export interface Place {
  x: number;
  y: number;
}

/** What walks the world: where it is, in cells, and where it goes. */
export interface Walker extends Place {
  dx: number;
  dy: number;
}

export interface AntVivEra extends Walker {
  hasFood: boolean;
  id: number;
  level: number;
  xp: number;
  /** Enemies that it helped to kill. */
  kills: number;
}

export interface AntSimEnemy extends Walker {
  size: EnemySize;
  killCount: number;
  id: number;
  hp: number;
  maxHp: number;
}

export interface AntSimFoodSource extends Place {
  amount: number;
}

export interface World {
  /** Row by row, as the trails are. */
  cells: CellKind[];
  /** Laid on the way home with food, followed by those who search. */
  foodTrail: Float64Array;
  /** Laid while searching, followed on the way home. */
  homeTrail: Float64Array;
  nest: Place;
  /** One for each cell of food. */
  foodSources: AntSimFoodSource[];
  ants: AntVivEra[];
  enemies: AntSimEnemy[];
  foodCollected: number;
  wasAdventureUsed: boolean;
  /** An enemy has killed the last ant of this game. */
  wasColonyKilled: boolean;
}

/**
 * Floors both numbers, so a walker between two grid points falls in the cell it stands on: (15.7,
 * 2.3) gives 2 * 80 + 15 = 175. It checks no bounds: x = 80 in row 0 gives 80, the first cell of
 * row 1, so ask isInside first.
 */
export const indexOf = (x: number, y: number): number => Math.floor(y) * COLUMNS + Math.floor(x);
export const isInside = (x: number, y: number): boolean => x >= 0 && x < COLUMNS && y >= 0 && y < ROWS;
export const clamp = (value: number, least: number, most: number): number =>
  Math.min(most, Math.max(least, value));

export const newTrail = () => new Float64Array(COLUMNS * ROWS);

/** A new game; what outlives it is taken over. */
export function newWorld(
  random: Random,
  { wasAdventureUsed, wasColonyKilled }: Pick<World, "wasAdventureUsed" | "wasColonyKilled">,
): World {
  const nest = { x: 40, y: 30 };
  const cells = Array<CellKind>(COLUMNS * ROWS).fill("empty");
  const foodSources: AntSimFoodSource[] = [];
  for (const { x, y } of square(nest, 1)) cells[indexOf(x, y)] = "nest";
  for (const [x, y] of PATCHES) {
    for (const place of square({ x, y }, 2)) {
      cells[indexOf(place.x, place.y)] = "food";
      foodSources.push({ ...place, amount: FOOD_IN_A_CELL });
    }
  }
  // The first ants take ids 0 to 49; ids from newId start at the clock's milliseconds, far above
  // them.
  return {
    cells,
    foodTrail: newTrail(),
    homeTrail: newTrail(),
    nest,
    foodSources,
    ants: Array.from({ length: FIRST_ANTS }, (_, id) => newAnt(nearby(nest, random), id, random)),
    enemies: [],
    foodCollected: 0,
    wasAdventureUsed,
    wasColonyKilled,
  };
}

/**
 * Cells row by row around a middle one, 2 * reach + 1 to a side: reach 1 gives offsets -1, 0, 1
 * and so nine places. It does not cut off at the world's edge.
 */
function square({ x, y }: Place, reach: number): Place[] {
  const side = Array.from({ length: 2 * reach + 1 }, (_, i) => i - reach);
  return side.flatMap((dy) => side.map((dx) => ({ x: x + dx, y: y + dy })));
}

const nearby = ({ x, y }: Place, random: Random): Place => ({
  x: x + random() * 4 - 2,
  y: y + random() * 4 - 2,
});

/**
 * The fraction keeps apart ids that are made within the same millisecond, so an id is not a whole
 * number.
 */
export const newId = (random: Random): number => Date.now() + random();

/**
 * The heading has length 1 whatever the angle, so it carries a direction and no speed.
 */
export function randomHeading(random: Random): Pick<Walker, "dx" | "dy"> {
  const angle = random() * 2 * Math.PI;
  return { dx: Math.cos(angle), dy: Math.sin(angle) };
}

export const newAnt = ({ x, y }: Place, id: number, random: Random): AntVivEra => ({
  x,
  y,
  ...randomHeading(random),
  hasFood: false,
  id,
  level: 1,
  xp: 0,
  kills: 0,
});

const newEnemy = ({ x, y }: Place, size: EnemySize, random: Random): AntSimEnemy => ({
  x,
  y,
  ...randomHeading(random),
  size,
  killCount: 0,
  id: newId(random),
  hp: ENEMY_TYPES[size].hp,
  maxHp: ENEMY_TYPES[size].hp,
});

/**
 * One free place is enough to allow a purchase; buyAnts then cuts the batch to what fits.
 */
export const canBuyAnts = ({ foodCollected, ants }: { foodCollected: number; ants: number }): boolean =>
  foodCollected >= BATCH_PRICE && ants < MOST_ANTS;

export function buyAnts(world: World, random: Random): void {
  const { ants, nest, foodCollected } = world;
  if (!canBuyAnts({ foodCollected, ants: ants.length })) return;
  world.foodCollected -= BATCH_PRICE;
  // The price stays the same for a cut batch: at 490 ants, 1000 food buys 10 instead of 20.
  const count = Math.min(BATCH, MOST_ANTS - ants.length);
  // Adding i moves ids from the same millisecond into separate whole steps, so they cannot meet
  // within a batch.
  for (let i = 0; i < count; i++) ants.push(newAnt(nearby(nest, random), newId(random) + i, random));
}

/** In adventure mode enemies come by themselves, from one of the edges. */
export function letEnemyArrive(world: World, random: Random): void {
  if (world.enemies.length >= MOST_ARRIVING_ENEMIES || world.ants.length === 0) return;
  // One draw decides the size: small below 0.6, medium below 0.9, large for the remaining tenth.
  const luck = random();
  // Functions, so that only the chosen edge draws a random number. The fixed coordinates lie a
  // little inside the world.
  const edges: (() => Place)[] = [
    () => ({ x: random() * COLUMNS, y: 2 }),
    () => ({ x: random() * COLUMNS, y: 57 }),
    () => ({ x: 2, y: random() * ROWS }),
    () => ({ x: 77, y: random() * ROWS }),
  ];
  const place = edges[Math.floor(random() * edges.length)]!();
  world.enemies.push(newEnemy(place, luck < 0.6 ? "small" : luck < 0.9 ? "medium" : "large", random));
}

export const TOOLS = [
  "wall",
  "food",
  "danger",
  "eraser",
  "enemy_small",
  "enemy_medium",
  "enemy_large",
] as const;
export type Tool = (typeof TOOLS)[number];

/** Uses a tool on a cell. The nest stays as it is. */
export function applyTool(world: World, tool: Tool, { x, y }: Place, random: Random): void {
  // Read before the bounds check, which is harmless: for a place outside, the next test returns
  // before the value is used.
  const at = indexOf(x, y);
  const kind = world.cells[at];
  if (!isInside(x, y) || kind === "nest") return;
  switch (tool) {
    case "food":
      if (kind === "food") return;
      world.cells[at] = "food";
      // Stored as given and later found again by exact comparison, so x and y must be whole cell
      // numbers. Cell and source are written together, as one without the other would break the
      // pairing.
      world.foodSources.push({ x, y, amount: FOOD_IN_A_CELL });
      return;
    case "enemy_small":
    case "enemy_medium":
    case "enemy_large":
      // Half a cell is added to stand the enemy in the middle of the cell, whose kind stays as it
      // was. slice(6) cuts off "enemy_", leaving the size.
      world.enemies.push(newEnemy({ x: x + 0.5, y: y + 0.5 }, tool.slice(6) as EnemySize, random));
      return;
    case "eraser":
      // There is no return here: the eraser goes on below to empty the cell too, as wall and
      // danger do without a case of their own.
      world.enemies = world.enemies.filter((enemy) => indexOf(enemy.x, enemy.y) !== at);
  }
  // Whatever replaces food must also drop its source, or the list would name a cell that no longer
  // holds any.
  if (kind === "food")
    world.foodSources = world.foodSources.filter((source) => source.x !== x || source.y !== y);
  world.cells[at] = tool === "eraser" ? "empty" : tool;
}
