/*
 * Turns the living world into a plain record for storage and back. Saving cuts the flat cells into
 * rows and leaves out the trails; reading parses the text, fills in absent fields, checks the
 * parts and only then builds a world with fresh trails. Some fields have other names in storage,
 * so a change on one side needs its match on the other.
 */
import { isRecord } from "#/lib/isRecord";
import { readStoredText } from "#/lib/storage";
import { isBoardOf, isCount, noteGame } from "../frame/stored";
import { ENEMY_TYPES } from "./tables";
import {
  type AntSimEnemy,
  type AntSimFoodSource,
  type AntVivEra,
  CELL_KINDS,
  type CellKind,
  COLUMNS,
  indexOf,
  isInside,
  newTrail,
  type Place,
  ROWS,
  type World,
} from "./world";

/**
 * The sandbox removes this key by its literal text when it starts over, so both must stay the
 * same.
 */
const KEY = "antsim_game_state";

export interface AntFigures {
  kills: number;
  level: number;
}

/**
 * Counts the ants it is given, so the kills of an ant that died drop out of the sum. Without ants
 * the level is 1.
 */
export const figuresOf = (ants: readonly AntVivEra[]): AntFigures => ({
  kills: ants.reduce((sum, ant) => sum + ant.kills, 0),
  level: ants.reduce((highest, ant) => Math.max(highest, ant.level), 1),
});

export function saveWorld(world: World): void {
  const { ants, enemies, cells, foodSources, foodCollected, nest } = world;
  const { kills, level } = figuresOf(ants);
  noteGame(KEY, {
    ants,
    enemies,
    grid: Array.from({ length: ROWS }, (_, y) => cells.slice(y * COLUMNS, (y + 1) * COLUMNS)),
    foodSources,
    foodCollected,
    adventureMode: world.wasAdventureUsed,
    nestPos: nest,
    killerAchievementUnlocked: world.wasColonyKilled,
    totalKills: kills,
    highestLevel: level,
  });
}

/** The world as it was left, its trails gone cold. One that makes no sense stays stored, but isn't played. */
export function readSavedWorld(): World | undefined {
  const saved = read();
  if (!isRecord(saved)) return undefined;
  // Defaults stand in for absent fields only: a stored null stays null and fails the check below.
  const {
    ants,
    grid,
    enemies = [],
    foodSources = [],
    foodCollected = 0,
    adventureMode = false,
    nestPos = { x: 40, y: 30 },
    killerAchievementUnlocked = false,
  } = saved;
  // Kept in one constant, so that the return below also narrows the types of the fields.
  const isWhole =
    isListOf(ants, isAnt) &&
    ants.length > 0 &&
    isBoardOf(grid, { rows: ROWS, columns: COLUMNS }, isKind) &&
    isListOf(enemies, isEnemy) &&
    isListOf(foodSources, isFoodSource) &&
    isCount(foodCollected) &&
    isCell(nestPos);
  if (!isWhole) return undefined;
  const cells = grid.flat();
  return {
    ants,
    enemies,
    cells,
    // A source where nothing grows would never be found.
    foodSources: foodSources.filter(({ x, y }) => cells[indexOf(x, y)] === "food"),
    foodCollected,
    wasAdventureUsed: adventureMode === true,
    nest: nestPos,
    wasColonyKilled: killerAchievementUnlocked === true,
    foodTrail: newTrail(),
    homeTrail: newTrail(),
  };
}

/**
 * Broken text is logged and treated like no text. The result stays unknown, so callers have to
 * check it.
 */
function read(): unknown {
  const text = readStoredText(KEY);
  try {
    return text ? JSON.parse(text) : undefined;
  } catch (error) {
    console.error("Failed to load game state:", error);
    return undefined;
  }
}

/**
 * An empty list passes, which is why the ants' length is checked separately.
 */
const isListOf = <T>(value: unknown, isOne: (one: unknown) => one is T): value is T[] =>
  Array.isArray(value) && value.every(isOne);

const isKind = (value: unknown): value is CellKind => CELL_KINDS.includes(value as CellKind);

/**
 * JSON stores NaN and Infinity as null, which is refused here, as are numbers in quotes.
 */
const areNumbers = (record: Record<string, unknown>, ...fields: string[]): boolean =>
  fields.every((field) => Number.isFinite(record[field]));

/**
 * A position outside the world is accepted, since an ant's step begins by pulling it inside.
 */
const isAnt = (value: unknown): value is AntVivEra =>
  isRecord(value) &&
  areNumbers(value, "x", "y", "dx", "dy", "id", "xp") &&
  isCount(value.kills) &&
  isCount(value.level) &&
  value.level > 0 &&
  typeof value.hasFood === "boolean";

/**
 * An own key is required, because each enemy step looks up its speed and range by size.
 */
const isEnemy = (value: unknown): value is AntSimEnemy =>
  isRecord(value) &&
  areNumbers(value, "x", "y", "dx", "dy", "id", "hp", "maxHp", "killCount") &&
  Object.hasOwn(ENEMY_TYPES, String(value.size));

const isCell = (value: unknown): value is Place =>
  isRecord(value) &&
  Number.isInteger(value.x) &&
  Number.isInteger(value.y) &&
  isInside(Number(value.x), Number(value.y));

const isFoodSource = (value: unknown): value is AntSimFoodSource =>
  isCell(value) && Number.isFinite((value as AntSimFoodSource).amount);
