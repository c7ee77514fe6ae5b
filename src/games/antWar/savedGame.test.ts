/*
 * Saves a war and loads it back through the device's storage, to check what returns, what is
 * filled in and what is refused. The worlds run on real chance, so results are compared with the
 * war's own values, not with fixed numbers. Storage is emptied before each test, so no save
 * reaches the next one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { loadAntWarGame, saveAntWarGame } from "./savedGame";
import { stepAntWar } from "./step";
import type { AntWar } from "./war";
import { createAntWar } from "./world";

const KEY = "vivera2_save";
const open = (): AntWar => createAntWar(Math.random, vi.fn());
const store = (save: unknown) => localStorage.setItem(KEY, JSON.stringify(save));
beforeEach(() => localStorage.clear());

test("a saved war goes on in another world, on that world's ground", () => {
  const war = open();
  expect(loadAntWarGame(war)).toBeUndefined();
  war.speed = 4;
  // Long enough for a day to turn unless the war ends sooner: 116 whole units of time and 2.8 from
  // the 0.004 added per step at speed 4, where a day takes 100.
  for (let i = 0; i < 700; i++) stepAntWar(war);
  Object.assign(war, { kills: { ants: 3, enemies: 1 }, upgradeLevels: { speed: 2 } });
  saveAntWarGame(war);

  const other = open();
  const { terrain, foodSources } = other;
  // An ended, paused war, so the load has to set it going again itself.
  Object.assign(other, { status: "defeat", isPaused: true });
  expect(loadAntWarGame(other)).toMatchObject({ version: 1, savedAt: expect.stringMatching(/^\d{4}-.*Z$/) });
  const { ants, predators, stats, dayCount, kills, upgradeLevels } = war;
  expect(other).toMatchObject({ ants, predators, stats, dayCount, kills, upgradeLevels });
  expect([other.status, other.isPaused, other.speed]).toEqual(["playing", false, 1]);
  expect([other.terrain, other.foodSources]).toEqual([terrain, foodSources]);
});

test("missing fields take their first values, and missing lists leave the ants there are", () => {
  const war = open();
  const { black } = war.ants;
  Object.assign(war, { dayCount: 9, season: "winter", kills: { ants: 5, enemies: 5 } });
  // A stored 0 counts as no day and becomes 1, while an empty list is a real value and leaves the
  // red colony without ants.
  store({ dayCount: 0, redAnts: [] });
  loadAntWarGame(war);
  expect(war).toMatchObject({ dayCount: 1, season: "spring", kills: { ants: 0, enemies: 0 } });
  expect([war.ants.black, war.ants.red]).toEqual([black, []]);
});

// Each row spoils one part of a good save. "toString" is inherited by plain objects, so it tells
// own keys from inherited ones; 151 ants are one more than a colony may have.
test.each<[string, (save: any) => unknown]>([
  ["no record", () => null],
  ["a season of its own", (save) => ({ ...save, season: "toString" })],
  ["an ant of no caste", (save) => ({ ...save, redAnts: [{ ...save.redAnts[0], type: "drone" }] })],
  ["an ant without a place", (save) => ({ ...save, blackAnts: [{ ...save.blackAnts[0], x: null }] })],
  ["a colony beyond all bounds", (save) => ({ ...save, blackAnts: Array(151).fill(save.blackAnts[0]) })],
  ["an unknown predator", (save) => ({ ...save, enemies: [{ ...save.enemies[0], type: "dragon" }] })],
  [
    "food that is a text",
    (save) => ({ ...save, blackColonyStats: { ...save.blackColonyStats, food: "100" } }),
  ],
  ["a level beyond the highest", (save) => ({ ...save, upgradeLevels: { spawn: 4 } })],
])("a save with %s is refused, and changes nothing", (_, damage) => {
  const war = open();
  saveAntWarGame(war);
  store(damage(JSON.parse(localStorage.getItem(KEY)!)));
  // Changed after saving, so a load that wrote the day before refusing the save would show.
  war.dayCount = 5;
  const { ants, predators, stats, season } = war;
  expect(() => loadAntWarGame(war)).toThrow();
  expect(war.dayCount).toBe(5);
  expect([war.ants, war.predators, war.stats, war.season]).toEqual([ants, predators, stats, season]);
});
