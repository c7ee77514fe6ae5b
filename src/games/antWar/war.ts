/*
 * The state of an ant war. One record holds it all; the step (`step.ts`), the player's orders (`orders.ts`) and a
 * loaded game (`savedGame.ts`) change it in place, and the screen draws it. It knows no screen, and takes every
 * chance from the random source that it was given.
 */
import type { Random } from "../frame/random";
import type { PredatorKind, Season, UpgradeId } from "./tables";

export type Colony = "black" | "red";
export type Caste = "queen" | "soldier" | "worker";

/** In cells; the cell under a place is the one of its whole numbers. */
export interface Place {
  x: number;
  y: number;
}

export interface Moving extends Place {
  dx: number;
  dy: number;
}

/** Saved games hold these fields by these names. */
export interface AntWarAnt extends Moving {
  id: number;
  colony: Colony;
  type: Caste;
  hasFood: boolean;
  health: number;
  maxHealth: number;
  age: number;
  isPlayerControlled: boolean;
  followingPlayer: boolean;
  underground: boolean;
}

export interface AntWarPredator extends Moving {
  id: number;
  type: PredatorKind;
  health: number;
  maxHealth: number;
  killCount: number;
}

export interface AntWarHazard extends Moving {
  id: number;
  type: "footstep" | "pesticide" | "lawnmower";
  /** What is left of its life. */
  duration: number;
  maxDuration: number;
}

export interface AntWarFoodSource extends Place {
  amount: number;
  type: "crumb" | "dead_insect" | "seed" | "sugar";
}

export interface AntWarColonyStats {
  food: number;
  population: number;
  queens: number;
}

export interface AntWarTerritoryCell {
  owner: Colony | undefined;
  /** 0 to 100. */
  strength: number;
}

export type Terrain = "grass" | "rock" | "water" | "nest_black" | "nest_red" | "house_wall" | "house_floor";
export type Soil = "solid" | "tunnel" | "chamber" | "queen_chamber";

/** What a new world replaces. Grids go row by row. */
export interface World {
  terrain: Terrain[];
  underground: Soil[];
  territory: AntWarTerritoryCell[];
  foodTrail: Float64Array;
  alarmTrail: Float64Array;
  foodSources: AntWarFoodSource[];
  ants: Record<Colony, AntWarAnt[]>;
  predators: AntWarPredator[];
  /** By the player's own attacks. */
  kills: { ants: number; enemies: number };
}

export interface AntWar extends World {
  random: Random;
  unlockAchievement: (id: string) => void;
  hazards: AntWarHazard[];
  stats: Record<Colony, AntWarColonyStats>;
  /** Whole percentages of the surface. */
  territoryControl: Record<Colony, number>;
  upgradeLevels: Partial<Record<UpgradeId, number>>;
  /** From 0 up to, but without, 100. */
  timeOfDay: number;
  dayCount: number;
  season: Season;
  isRaining: boolean;
  speed: number;
  isPaused: boolean;
  status: "playing" | "victory" | "defeat";
  steps: number;
  /** Ants that follow the player. */
  followers: number;
  /** Where the player went last. */
  direction: Place;
}
