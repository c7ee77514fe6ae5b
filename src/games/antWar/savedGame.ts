/*
 * Writes a running war to the device's storage as one JSON record and puts such a record back into
 * a war. Loading parses the text, holds the known fields against a table of checks, tidies a few
 * numbers and then assigns, in that order. Fields that are absent pass the checks and get a first
 * value or keep what the war has.
 */
import { isRecord } from "#/lib/isRecord";
import { readStoredText, writeStoredJson } from "#/lib/storage";
import { isCount } from "../frame/stored";
import { within } from "./grid";
import {
  ANT_WAR_MAX_COLONY,
  ANT_WAR_SEASONS,
  ANT_WAR_SURFACE_HEIGHT,
  ANT_WAR_UNDERGROUND_DEPTH,
  ANT_WAR_UPGRADES,
  ANT_WAR_WORLD_WIDTH,
  BLACK_CASTES,
  FIRST_PREDATORS,
  PREDATORS,
  type Season,
  UPGRADE_IDS,
} from "./tables";
import type { AntWar, AntWarAnt, AntWarColonyStats, AntWarPredator, Colony } from "./war";

const SAVE_KEY = "vivera2_save";

/** Stored games and backups hold these fields by these names. */
interface AntWarSave {
  /**
   * Loading doesn't look at this number; the shape of the fields decides whether a save is taken.
   */
  version: number;
  dayCount: number;
  season: Season;
  blackColonyStats: AntWarColonyStats;
  redColonyStats: AntWarColonyStats;
  upgradeLevels: AntWar["upgradeLevels"];
  kills: AntWar["kills"];
  territoryControl: AntWar["territoryControl"];
  blackAnts: AntWarAnt[];
  redAnts: AntWarAnt[];
  enemies: AntWarPredator[];
  savedAt: string;
}

/** Throws when the device has no room. */
export function saveAntWarGame(war: AntWar): void {
  // Trails, hazards, rain, speed and the time of day stay out, so a loaded war goes on with those
  // of the world it is put into.
  const save: AntWarSave = {
    version: 1,
    dayCount: war.dayCount,
    season: war.season,
    blackColonyStats: war.stats.black,
    redColonyStats: war.stats.red,
    upgradeLevels: war.upgradeLevels,
    kills: war.kills,
    territoryControl: war.territoryControl,
    blackAnts: war.ants.black,
    redAnts: war.ants.red,
    enemies: war.predators,
    savedAt: new Date().toISOString(),
  };
  writeStoredJson(SAVE_KEY, save);
}

/**
 * Puts the saved colonies into the running world, whose ground and food stay, and answers the save; undefined
 * when there is none. One that can't be read throws, and changes nothing.
 */
export function loadAntWarGame(war: AntWar): Partial<AntWarSave> | undefined {
  const text = readStoredText(SAVE_KEY);
  if (text === null) return undefined;
  // Both calls can throw, so they come before the first assignment to the war.
  const save = readSave(JSON.parse(text));
  // `||` also replaces a stored 0; the `??` below fill in just what is missing.
  war.dayCount = save.dayCount || 1;
  war.season = save.season ?? "spring";
  war.stats = {
    black: save.blackColonyStats ?? { food: 100, population: 30, queens: 1 },
    red: save.redColonyStats ?? { food: 80, population: 20, queens: 1 },
  };
  war.upgradeLevels = save.upgradeLevels ?? {};
  war.kills = save.kills ?? { ants: 0, enemies: 0 };
  war.territoryControl = save.territoryControl ?? { black: 50, red: 50 };
  war.ants = { black: save.blackAnts ?? war.ants.black, red: save.redAnts ?? war.ants.red };
  war.predators = save.enemies ?? war.predators;
  // The save holds no status, so a war that was over plays on until passTerritory judges it again.
  war.status = "playing";
  war.isPaused = false;
  return save;
}

type Check = (value: unknown) => boolean;

/**
 * Number.isFinite converts nothing, so "100" and null fail. JSON writes NaN and Infinity as null,
 * so those are refused as well.
 */
const isNumber: Check = (value) => Number.isFinite(value);
const isSwitch: Check = (value) => typeof value === "boolean";
/**
 * Asks for own keys, as `in` would also accept inherited names such as "toString".
 */
const isOneOf =
  (table: object): Check =>
  (value) =>
    typeof value === "string" && Object.hasOwn(table, value);
/**
 * Extra fields pass, but a listed number or switch that is missing fails.
 */
const isRecordOf =
  (fields: Record<string, Check>): Check =>
  (value) =>
    isRecord(value) && Object.entries(fields).every(([field, fits]) => fits(value[field]));
/**
 * The length is tested first, so an overlong list is refused without a walk through it.
 */
const isListOf =
  (most: number, fits: Check): Check =>
  (value) =>
    Array.isArray(value) && value.length <= most && value.every(fits);

const MOVING = { id: isNumber, x: isNumber, y: isNumber, dx: isNumber, dy: isNumber };
const LIVING = { health: isNumber, maxHealth: isNumber };
const isColony = (colony: Colony) =>
  isListOf(
    ANT_WAR_MAX_COLONY,
    isRecordOf({
      ...MOVING,
      ...LIVING,
      // Ties each ant to the list it stands in; steps read `colony` to place queens and to claim
      // ground.
      colony: (value) => value === colony,
      type: isOneOf(BLACK_CASTES),
      hasFood: isSwitch,
      age: isNumber,
      isPlayerControlled: isSwitch,
      followingPlayer: isSwitch,
      underground: isSwitch,
    }),
  );
/**
 * Food need not be a count: two births in one step can take it below zero, and such a war must
 * still load.
 */
const isStats = isRecordOf({ food: isNumber, population: isCount, queens: isCount });

const FIELDS: Partial<Record<keyof AntWarSave, Check>> = {
  dayCount: isCount,
  season: isOneOf(ANT_WAR_SEASONS),
  blackColonyStats: isStats,
  redColonyStats: isStats,
  // An upgrade that isn't named counts as level 0, as it does for upgradeFactor.
  upgradeLevels: (levels) =>
    isRecord(levels) &&
    UPGRADE_IDS.every((id) => {
      const level = levels[id] ?? 0;
      return isCount(level) && level <= ANT_WAR_UPGRADES[id].maxLevel;
    }),
  kills: isRecordOf({ ants: isCount, enemies: isCount }),
  territoryControl: isRecordOf({ black: isNumber, red: isNumber }),
  blackAnts: isColony("black"),
  redAnts: isColony("red"),
  enemies: isListOf(
    FIRST_PREDATORS.length,
    isRecordOf({ ...MOVING, ...LIVING, type: isOneOf(PREDATORS), killCount: isCount }),
  ),
  // The notice after loading turns this text into a date.
  savedAt: (value) => typeof value === "string" && !Number.isNaN(Date.parse(value)),
};

function readSave(value: unknown): Partial<AntWarSave> {
  if (!isRecord(value)) throw new Error("no record");
  for (const [field, fits] of Object.entries(FIELDS)) {
    if (value[field] !== undefined && !fits(value[field])) throw new Error(`"${field}" has another shape`);
  }
  // The record was just parsed from text, so changing it in place touches nothing in the running
  // war.
  const save = value as Partial<AntWarSave>;
  // Older saves hold fractions.
  if (save.blackColonyStats) save.blackColonyStats.food = Math.round(save.blackColonyStats.food);
  // An ant out of bounds is pulled to the edge rather than refused: x 612 becomes 499, and y 80
  // becomes 69 on the surface or 29 below. Claiming ground needs a cell under the ant.
  for (const ant of [...(save.blackAnts ?? []), ...(save.redAnts ?? [])]) {
    const rows = ant.underground ? ANT_WAR_UNDERGROUND_DEPTH : ANT_WAR_SURFACE_HEIGHT;
    ant.x = within(0, ANT_WAR_WORLD_WIDTH - 1, ant.x);
    ant.y = within(0, rows - 1, ant.y);
  }
  return save;
}
