/*
 * Ties one war to its camera, its screen settings and a store of plain figures for the panels. The
 * war and camera are changed in place and handed out as they are, while the figures are copied out
 * of the war when something asks for it. Changes by the player go through `order`, the passing of
 * time through `step`, and both end up comparing the figures.
 */
import { createStore } from "#/lib/store";
import type { Random } from "../frame/random";
import type { Camera, View } from "./drawing/field";
import { stepAntWar } from "./step";
import type { AntWar } from "./war";
import { createAntWar } from "./world";

/** What the bars and panels show. The war itself changes in place, thirty times a second. */
const figuresOf = (war: AntWar) => ({
  status: war.status,
  isPaused: war.isPaused,
  speed: war.speed,
  season: war.season,
  dayCount: war.dayCount,
  isNight: war.timeOfDay < 25 || war.timeOfDay > 75,
  timeOfDay: Math.round(war.timeOfDay),
  isRaining: war.isRaining,
  blackAnts: war.stats.black.population,
  blackFood: war.stats.black.food,
  redAnts: war.stats.red.population,
  redFood: war.stats.red.food,
  blackShare: war.territoryControl.black,
  redShare: war.territoryControl.red,
  followers: war.followers,
  killedAnts: war.kills.ants,
  killedEnemies: war.kills.enemies,
  upgradeLevels: war.upgradeLevels,
});
export type Figures = ReturnType<typeof figuresOf>;

export function createGame(random: Random, unlockAchievement: (id: string) => void) {
  const war = createAntWar(random, unlockAchievement);
  const camera: Camera = { column: 0 };
  const figures = createStore<Figures>(figuresOf(war));
  const screen = createStore<{ view: View; isMapShown: boolean; areUpgradesShown: boolean }>({
    view: "surface",
    isMapShown: true,
    areUpgradesShown: false,
  });
  const tell = () => {
    const now = figuresOf(war);
    const shown = figures.get();
    // Compares by identity, so that an unchanged set wakes nobody. `upgradeLevels` is an object:
    // it has to be replaced rather than changed in place, or a new level would not count as a
    // difference.
    if (Object.keys(now).some((name) => now[name as keyof Figures] !== shown[name as keyof Figures]))
      figures.set(now);
  };
  return {
    war,
    camera,
    figures,
    screen,
    /** Changes the war between two steps. */
    order: <Answer>(change: (war: AntWar) => Answer): Answer => {
      const answer = change(war);
      // Told at once, so that the panels show an order's effect without waiting for a step.
      tell();
      return answer;
    },
    // At thirty steps a second the figures are compared five times a second; during a pause, on
    // every call.
    step: () => {
      stepAntWar(war);
      // Nobody reads figures that change thirty times a second.
      if (war.steps % 6 === 0 || war.isPaused) tell();
    },
  };
}

export type AntWarSession = ReturnType<typeof createGame>;
