import { pickOne, type Random } from "../frame/random";
import { blockAround, changeCells, distance, SURFACE_CELLS, UNDERGROUND_CELLS } from "./grid";
import {
  ANT_WAR_BLACK_START,
  ANT_WAR_RED_START,
  ANT_WAR_SURFACE_HEIGHT,
  ANT_WAR_WORLD_WIDTH,
  BLACK_CASTES,
  FIRST_PREDATORS,
  HOUSE_ROOMS,
  NESTS,
  PREDATORS,
  RED_CASTES,
} from "./tables";
import { upgradeFactor } from "./upgrades";
import type {
  AntWar,
  AntWarAnt,
  AntWarFoodSource,
  AntWarTerritoryCell,
  Colony,
  Soil,
  Terrain,
  World,
} from "./war";

const FOOD_SOURCES = 60;
const FOOD_TYPES = ["crumb", "dead_insect", "seed", "sugar"] as const;
const NEST_REACH = 10;

export const createAntWar = (random: Random, unlockAchievement: (id: string) => void): AntWar => ({
  ...generateAntWarWorld(random),
  random,
  unlockAchievement,
  hazards: [],
  stats: {
    black: { food: 100, population: ANT_WAR_BLACK_START, queens: 1 },
    red: { food: 80, population: ANT_WAR_RED_START, queens: 1 },
  },
  territoryControl: { black: 50, red: 50 },
  upgradeLevels: {},
  timeOfDay: 0,
  dayCount: 1,
  season: "spring",
  isRaining: false,
  speed: 1,
  isPaused: false,
  status: "playing",
  steps: 0,
  followers: 0,
  direction: { x: 1, y: 0 },
});

/** Everything else goes on as it was: food, day, season, upgrades, hazards. */
export function beginNewWorld(war: AntWar): void {
  Object.assign(war, generateAntWarWorld(war.random, upgradeFactor(war.upgradeLevels, "health")));
  war.status = "playing";
}

export const generateAntWarWorld = (random: Random, blackHealth = 1): World => ({
  terrain: makeTerrain(random),
  territory: makeTerritory(),
  underground: makeUnderground(),
  foodTrail: new Float64Array(SURFACE_CELLS),
  alarmTrail: new Float64Array(SURFACE_CELLS),
  foodSources: Array.from({ length: FOOD_SOURCES }, () => makeFoodSource(random)),
  ants: {
    black: Array.from({ length: ANT_WAR_BLACK_START }, (_, i) => ({
      ...makeFirstAnt(random, "black", i, i, 0.2, blackHealth),
      isPlayerControlled: i === 1,
    })),
    red: Array.from({ length: ANT_WAR_RED_START }, (_, i) =>
      makeFirstAnt(random, "red", ANT_WAR_BLACK_START + i, i, 0.25),
    ),
  },
  predators: FIRST_PREDATORS.map(([type, x, y, dx, dy], i) => {
    const { health } = PREDATORS[type];
    return { id: i + 1, type, x, y, dx, dy, health, maxHealth: health, killCount: 0 };
  }),
  kills: { ants: 0, enemies: 0 },
});

function makeTerrain(random: Random): Terrain[] {
  const terrain = Array.from({ length: SURFACE_CELLS }, (): Terrain => {
    const draw = random();
    if (draw < 0.02) return "rock";
    return draw < 0.03 ? "water" : "grass";
  });
  changeCells(terrain, blockAround(NESTS.black, 2), () => "nest_black");
  changeCells(terrain, blockAround(NESTS.red, 2), () => "nest_red");
  for (const { x, y, width, height } of HOUSE_ROOMS) {
    const [right, bottom] = [x + width - 1, y + height - 1];
    changeCells(terrain, { left: x, top: y, right, bottom }, () => "house_wall");
    const inside = { left: x + 1, top: y + 1, right: right - 1, bottom: bottom - 1 };
    changeCells(terrain, inside, () => "house_floor");
    const door = y + Math.floor(height / 2);
    changeCells(terrain, { left: x, top: door, right: x, bottom: door }, () => "house_floor");
  }
  return terrain;
}

function makeTerritory(): AntWarTerritoryCell[] {
  return Array.from({ length: SURFACE_CELLS }, (_, cell) => {
    const place = { x: cell % ANT_WAR_WORLD_WIDTH, y: Math.floor(cell / ANT_WAR_WORLD_WIDTH) };
    for (const owner of ["black", "red"] as const) {
      const away = distance(place, NESTS[owner]);
      if (away < NEST_REACH) return { owner, strength: Math.max(0, 100 - 8 * away) };
    }
    return { owner: undefined, strength: 0 };
  });
}

function makeUnderground(): Soil[] {
  const soil = Array.from({ length: UNDERGROUND_CELLS }, (): Soil => "solid");
  const dig = (left: number, right: number, top: number, bottom: number, kind: Soil) =>
    changeCells(soil, { left, right, top, bottom }, () => kind);
  dig(47, 53, 0, 1, "chamber");
  dig(49, 51, 2, 7, "tunnel");
  dig(49, 51, 6, 6, "queen_chamber");
  dig(448, 452, 0, 1, "chamber");
  dig(449, 451, 2, 5, "tunnel");
  dig(450, 450, 5, 5, "queen_chamber");
  return soil;
}

const makeFoodSource = (random: Random): AntWarFoodSource => ({
  x: Math.floor(random() * ANT_WAR_WORLD_WIDTH),
  y: Math.floor(random() * ANT_WAR_SURFACE_HEIGHT),
  amount: 20 + Math.floor(random() * 80),
  type: pickOne(FOOD_TYPES, random),
});

/** Soldiers of a new world are as strong as its workers. */
function makeFirstAnt(
  random: Random,
  colony: Colony,
  id: number,
  place: number,
  soldiers: number,
  strength = 1,
): AntWarAnt {
  const castes = colony === "black" ? BLACK_CASTES : RED_CASTES;
  const isQueen = place === 0;
  const health = castes[isQueen ? "queen" : "worker"].health * strength;
  return {
    ...makeAnt(random, colony, 6),
    id,
    type: isQueen ? "queen" : random() < soldiers ? "soldier" : "worker",
    underground: isQueen,
    health,
    maxHealth: health,
  };
}

/** An ordinary worker on the surface, somewhere at its nest. */
export const makeAnt = (random: Random, colony: Colony, spread: number): AntWarAnt => ({
  id: Date.now() + random(),
  colony,
  type: "worker",
  x: NESTS[colony].x + (random() - 0.5) * spread,
  y: NESTS[colony].y + (random() - 0.5) * spread,
  dx: anyHeading(random),
  dy: anyHeading(random),
  hasFood: false,
  health: BLACK_CASTES.worker.health,
  maxHealth: BLACK_CASTES.worker.health,
  age: 0,
  isPlayerControlled: false,
  followingPlayer: false,
  underground: false,
});

/** From -1 up to, but without, 1. */
export const anyHeading = (random: Random): number => random() * 2 - 1;
