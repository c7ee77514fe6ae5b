export const ANT_WAR_WORLD_WIDTH = 500;
export const ANT_WAR_SURFACE_HEIGHT = 70;
export const ANT_WAR_UNDERGROUND_DEPTH = 30;
export const ANT_WAR_BLACK_START = 30;
export const ANT_WAR_RED_START = 20;
export const ANT_WAR_MAX_COLONY = 150;
export const ANT_WAR_PHEROMONE_DECAY = 0.995;
export const ANT_WAR_PHEROMONE_MAX = 100;

/** Centres of the nests on the surface, and the queens' places below them. */
export const NESTS = { black: { x: 50, y: 35 }, red: { x: 450, y: 35 } };
export const QUEEN_PLACES = { black: { x: 50, y: 6 }, red: { x: 450, y: 5 } };

/** Fights are fought by these values in both colonies. */
export const BLACK_CASTES = {
  worker: { health: 50, speed: 1, damage: 3 },
  soldier: { health: 100, speed: 0.8, damage: 8 },
  queen: { health: 500, speed: 0.3, damage: 5 },
};
export const RED_CASTES = {
  worker: { health: 20, speed: 0.8 },
  soldier: { health: 40, speed: 0.6 },
  queen: { health: 200, speed: 0.2 },
};

export const PREDATORS = {
  spider: { health: 5, speed: 0.1, damage: 0.5, range: 2 },
  antlion: { health: 4, speed: 0, damage: 0.5, range: 1.5 },
  caterpillar: { health: 2, speed: 0.05, damage: 0, range: 1 },
  wasp: { health: 4, speed: 0.2, damage: 0.5, range: 3 },
  bird: { health: 8, speed: 0.1, damage: 1, range: 5 },
  beetle: { health: 6, speed: 0.03, damage: 0.5, range: 1.5 },
};
export type PredatorKind = keyof typeof PREDATORS;

/** Kind, place and heading of those that a new world begins with. */
export const FIRST_PREDATORS: readonly [PredatorKind, x: number, y: number, dx: number, dy: number][] = [
  ["spider", 80, 20, 0.3, 0.1],
  ["antlion", 70, 50, 0, 0],
  ["caterpillar", 30, 30, 0.1, 0.1],
  ["wasp", 150, 40, 0.5, -0.3],
  ["beetle", 200, 35, 0.05, 0.05],
  ["spider", 180, 55, 0.2, 0.1],
  ["antlion", 250, 25, 0, 0],
  ["caterpillar", 280, 45, 0.1, 0.05],
  ["wasp", 350, 30, 0.4, -0.2],
  ["beetle", 400, 55, 0.05, 0.05],
  ["spider", 420, 25, 0.2, 0.1],
  ["antlion", 380, 60, 0, 0],
];

/** In the order in which they follow each other. */
export const ANT_WAR_SEASONS = {
  spring: { antSpeed: 1, rainChance: 0.3 },
  summer: { antSpeed: 1.2, rainChance: 0.1 },
  fall: { antSpeed: 0.9, rainChance: 0.2 },
  winter: { antSpeed: 0.6, rainChance: 0.05 },
};
export type Season = keyof typeof ANT_WAR_SEASONS;

/** Rooms of a house that stands on the surface. */
export const HOUSE_ROOMS = [
  { type: "kitchen", x: 85, y: 5, width: 12, height: 10 },
  { type: "living", x: 85, y: 16, width: 12, height: 12 },
  { type: "bathroom", x: 85, y: 29, width: 6, height: 8 },
  { type: "bedroom", x: 91, y: 29, width: 6, height: 8 },
] as const;

/** `bonus` is what each level adds to the black colony's own value. */
export const ANT_WAR_UPGRADES = {
  speed: { cost: 50, maxLevel: 5, bonus: 0.1 },
  health: { cost: 75, maxLevel: 5, bonus: 0.2 },
  damage: { cost: 100, maxLevel: 5, bonus: 0.15 },
  /** Food that an ant brings to the queen. */
  capacity: { cost: 60, maxLevel: 5, bonus: 0.25 },
  /** Food that a birth costs. */
  spawn: { cost: 80, maxLevel: 3, bonus: -0.2 },
};
export type UpgradeId = keyof typeof ANT_WAR_UPGRADES;
export const UPGRADE_IDS = Object.keys(ANT_WAR_UPGRADES) as UpgradeId[];
