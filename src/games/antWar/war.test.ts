/*
 * Plays small, prepared wars step by step and checks time, fights, food, births, the player's
 * orders, upgrades and the end of the war. Chance is fixed at one half unless a test sets its own,
 * so numbers can be worked out by hand. Most set-ups strip a new world down to its queens and a
 * few placed ants.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { attack, callFollowers, digCorridor, makeChamber, passControl, steer, switchLayer } from "./orders";
import { stepAntWar } from "./step";
import { buyAntWarUpgrade, upgradePrice } from "./upgrades";
import type { AntWar, AntWarAnt, Colony } from "./war";
import { beginNewWorld, createAntWar } from "./world";

/**
 * Shared by the wars of all tests, so its calls are cleared before each one.
 */
const unlock = vi.fn();
/** At one half nothing happens by chance, and whoever wanders stays where they are. */
const calmWar = (): AntWar => createAntWar(() => 0.5, unlock);

/** Only these ants, apart from the queens; no predators. */
function warOf(...ants: (Partial<AntWarAnt> & { colony: Colony })[]): [AntWar, ...AntWarAnt[]] {
  const war = calmWar();
  // The third ant of a colony serves as the pattern, and what a test gives overrides it. Health
  // stays the pattern's unless given: a black "soldier" made here has 50, not 100.
  const made = ants.map((ant) => ({ ...war.ants[ant.colony][2]!, dx: 0, dy: 0, ...ant }));
  for (const colony of ["black", "red"] as const) {
    // The first ant of each list is the queen. The made ants go in as they are, not as copies, so
    // a test can watch them through the returned references.
    war.ants[colony] = [war.ants[colony][0]!, ...made.filter((ant) => ant.colony === colony)];
  }
  war.predators = [];
  war.foodSources = [];
  return [war, ...made];
}
function run(war: AntWar, steps: number): void {
  for (let i = 0; i < steps; i++) stepAntWar(war);
}
const soilAt = (war: AntWar, x: number, y: number) => war.underground[y * 500 + x];

beforeEach(() => {
  // A shower ends through setTimeout, so the tests move the clock themselves.
  vi.useFakeTimers();
  unlock.mockClear();
});
afterEach(() => vi.useRealTimers());

test("a new war is even, and the ground is first counted after a second", () => {
  const war = calmWar();
  expect([war.ants.black.length, war.ants.red.length, war.predators.length, war.foodSources.length]).toEqual([
    30, 20, 12, 60,
  ]);
  expect(war.territory.filter(({ owner }) => owner === "red")).toHaveLength(305);
  // The ground is counted at every thirtieth step, so after 29 the shares still have their first
  // values.
  run(war, 29);
  expect(war.territoryControl).toEqual({ black: 50, red: 50 });
  run(war, 1);
  // The 305 cells of a nest are 0.87 % of the 500 by 70 surface, which rounds to 1.
  expect(war.territoryControl).toEqual({ black: 1, red: 1 });
  war.isPaused = true;
  run(war, 10);
  expect(war.steps).toBe(30);
});

test("black ants carry their food to the queen, red ones drop it at the nest", () => {
  const [war, black, red] = warOf({ colony: "black", x: 62, y: 35 }, { colony: "red", x: 440, y: 35 });
  war.foodSources = [
    { x: 62, y: 36, amount: 1, type: "seed" },
    { x: 440, y: 36, amount: 1, type: "seed" },
  ];
  const layers = new Set<string>();
  // A set keeps the order of first appearance, so the list below tells the black ant's way: it
  // picks up food, goes below with it and comes back without.
  for (let i = 0; i < 120; i++) {
    stepAntWar(war);
    layers.add(`${black!.underground ? "below" : "above"} ${black!.hasFood ? "with" : "without"}`);
  }
  expect([...layers]).toEqual(["above with", "below with", "above without"]);
  // One load brings the black colony 10, from 100 to 110, and the red one 1, from 80 to 81. At one
  // half no ant is born, so nothing is spent.
  expect([war.stats.black.food, war.stats.red.food]).toEqual([110, 81]);
  expect([black!.hasFood, red!.hasFood, war.foodSources[0]!.amount]).toEqual([false, false, 0]);
  expect(war.foodTrail.some((strength) => strength > 5)).toBe(true);
});

// The columns are food before, ants before, spawn level, births and food left. A birth below costs
// 20 and one at the nest 10. At level 3 the factor is 0.4, so they cost 8 and 4, and 12 food pays
// for both with nothing left.
test.each([
  ["nobody without food", 9, 1, 0, 0, 9],
  ["one at the nest", 15, 1, 0, 1, 5],
  ["one below and one at the nest", 25, 1, 0, 2, -5],
  ["two for less, and no broken food, with the highest upgrade", 12, 1, 3, 2, 0],
  ["nobody into a full colony", 1000, 150, 0, 0, 1000],
])("a step brings forth %s", (_, food, population, spawn, born, left) => {
  const [war] = warOf();
  war.upgradeLevels = { spawn };
  const queen = war.ants.black[0]!;
  // Copies of the queen stay in their chamber, so they bring in no food, and the nest has the
  // living queen it needs for a birth.
  war.ants.black = Array.from({ length: population }, () => ({ ...queen }));
  war.stats.black.food = food;
  // Under the 0.01 that a birth needs, but over the 0.0001 that would start rain.
  war.random = () => 0.005;
  stepAntWar(war);
  expect([war.ants.black.length - population, war.stats.black.food]).toEqual([born, left]);
});

test("soldiers fight the nearest enemy, and wait for a predator that is nearer", () => {
  const [war, soldier, enemy] = warOf(
    { colony: "black", type: "soldier", x: 200, y: 20 },
    { colony: "red", x: 201, y: 20 },
  );
  stepAntWar(war);
  // A soldier's blow takes 8, so the red ant falls from 20 to 12, then 4, and dies in the third
  // step.
  expect([enemy!.health, soldier!.health]).toEqual([20 - 8, 50]);
  run(war, 2);
  // The red list holds just its queen again, yet no kill is counted, as this was not the player's
  // doing.
  expect([war.ants.red.length, war.kills.ants]).toEqual([1, 0]);

  const [guarded, guard, far] = warOf(
    { colony: "black", type: "soldier", x: 200, y: 20 },
    { colony: "red", x: 210, y: 20 },
  );
  const spider = {
    id: 1,
    type: "spider",
    x: 195,
    y: 20,
    dx: 0,
    dy: 0,
    health: 5,
    maxHealth: 5,
    killCount: 0,
  } as const;
  guarded.predators = [{ ...spider }];
  stepAntWar(guarded);
  // The spider is 5 away and the red ant 10, so the soldier holds its place and the red ant is
  // unhurt.
  expect([guard!.x, far!.health]).toEqual([200, 20]);
  Object.assign(guarded.predators[0]!, { x: 199 });
  stepAntWar(guarded);
  // A single blow of 8 is more than the spider's 5 health, but the soldier is hurt in the same
  // step.
  expect(guarded.predators).toEqual([]);
  expect(guard!.health).toBeLessThan(50);
});

test.each([
  [1, 4],
  [4, 1],
])("at speed %i a foot crushes for %i steps", (speed, steps) => {
  const [war] = warOf();
  war.speed = speed;
  war.hazards = [{ id: 1, type: "footstep", x: 300, y: 30, dx: 0, dy: 0, duration: 30, maxDuration: 30 }];
  // A fresh ant is put under the foot before each step, so every step shows for itself whether the
  // foot still crushes.
  const crushed = Array.from({ length: 6 }, () => {
    const ant = {
      ...war.ants.red[0]!,
      type: "worker" as const,
      underground: false,
      x: 300,
      y: 30,
      health: 20,
    };
    war.ants.red.push(ant);
    stepAntWar(war);
    return ant.health <= 0;
  });
  expect(crushed.filter(Boolean)).toHaveLength(steps);
  // With the count above, this proves that the crushing steps are the first ones, without a gap.
  expect(crushed[steps - 1]).toBe(true);
});

test("days pass, seasons follow, and a shower ends by the clock, also in a pause", () => {
  const [war] = warOf();
  // The next step is the sixth, so it adds 0.001 and 1: 99.5 becomes 100.501, day 7 begins with
  // 0.501 on the clock, and the seventh day changes the season.
  Object.assign(war, { timeOfDay: 99.5, dayCount: 6, steps: 5 });
  stepAntWar(war);
  expect([war.timeOfDay, war.dayCount, war.season]).toEqual([expect.closeTo(0.501), 7, "summer"]);
  // The first draw is under 0.0001 and starts a shower; the second sets its length to 5000 + 0.5 *
  // 10,000 milliseconds. Later draws are one half.
  const draws = [0.00005, 0.5];
  war.random = () => draws.shift() ?? 0.5;
  war.isPaused = false;
  stepAntWar(war);
  war.isPaused = true;
  vi.advanceTimersByTime(9999);
  expect(war.isRaining).toBe(true);
  vi.advanceTimersByTime(1);
  expect(war.isRaining).toBe(false);
});

/** Gives a share of the ground to each colony. */
function share(war: AntWar, black: number, red: number): void {
  // Hands out the cells in order, black first, then red; the rest belongs to nobody.
  war.territory.forEach((cell, i) => {
    const percent = (i / war.territory.length) * 100;
    cell.owner = percent < black ? "black" : percent < black + red ? "red" : undefined;
  });
}

// Each row gives a change to the war, the status after the first count and the achievements in the
// order they are unlocked. At 11 percent black is just above the 10 that loses. With no ants on
// either side both colonies are beaten: the victory is unlocked first, then the defeat replaces
// the status.
test.each<[string, (war: AntWar) => void, AntWar["status"], string[]]>([
  ["goes on while the red queen lives", () => undefined, "playing", []],
  [
    "is won without her and with few red ants",
    (war) => void (war.ants.red = []),
    "victory",
    ["vivera2_victory"],
  ],
  ["is won with nearly all the ground", (war) => share(war, 90, 10), "victory", ["vivera2_victory"]],
  [
    "is won all the more with all of it",
    (war) => share(war, 95, 0),
    "victory",
    ["vivera2_domination", "vivera2_victory"],
  ],
  ["is lost with nearly none", (war) => share(war, 10, 70), "defeat", []],
  ["goes on at 11 percent", (war) => share(war, 11, 80), "playing", []],
  [
    "is lost when nobody is left",
    (war) => void (war.ants = { black: [], red: [] }),
    "defeat",
    ["vivera2_victory"],
  ],
])("the war %s", (_, change, status, achievements) => {
  const [war] = warOf();
  change(war);
  run(war, 30);
  expect([war.status, war.isPaused]).toEqual([status, status !== "playing"]);
  expect(unlock.mock.calls.flat()).toEqual(achievements);
});

test("the player's ant glides on the surface, and digs its way below", () => {
  const [war, ant] = warOf({ colony: "black", isPlayerControlled: true, x: 60, y: 35 });
  steer(war, { x: 1, y: 0 });
  steer(war, { x: 0, y: -1 });
  run(war, 200);
  // The two orders add up: the ant ends 10 to the right and 10 up, rather than following the last
  // one alone.
  expect([ant!.x, ant!.y]).toEqual([expect.closeTo(70), expect.closeTo(25)]);

  expect(switchLayer(war)).toBe("underground");
  ant!.x = 70;
  steer(war, { x: 1, y: 0 });
  // Below ground an order moves the ant by one cell at once, without a step.
  expect([ant!.x, ant!.y]).toEqual([71, 2]);
  // The tunnel reaches x 75 but not 76, and the soil behind at 68 stays.
  expect([soilAt(war, 75, 4), soilAt(war, 76, 2), soilAt(war, 68, 2)]).toEqual(["tunnel", "solid", "solid"]);
  // Halfway between two cells on purpose: a fractional index would name no cell of the soil, so
  // digging has to find whole ones.
  Object.assign(ant!, { x: 80.5, y: 20 });
  digCorridor(war);
  expect([soilAt(war, 85, 20), soilAt(war, 86, 20), soilAt(war, 81, 21)]).toEqual([
    "tunnel",
    "solid",
    "tunnel",
  ]);
  makeChamber(war);
  expect(soilAt(war, 81, 21)).toBe("chamber");
  // On the queen's place a new chamber must not replace hers.
  Object.assign(ant!, { x: 50, y: 6 });
  makeChamber(war);
  expect(soilAt(war, 50, 6)).toBe("queen_chamber");
  expect([switchLayer(war), ant!.y]).toEqual(["surface", 35]);
});

test("the player's attack reaches the red queen only below ground, and counts what it kills", () => {
  const [war, ant] = warOf(
    { colony: "black", isPlayerControlled: true, x: 450, y: 5 },
    { colony: "red", x: 452, y: 5, health: 15 },
  );
  // The player's ant has the same x and y as the red queen but is on the surface, so the blow
  // kills the ant beside it and not her.
  attack(war);
  expect(war.kills).toEqual({ ants: 1, enemies: 0 });
  switchLayer(war);
  ant!.y = 5;
  stepAntWar(war);
  for (let i = 0; i < 14; i++) attack(war);
  expect(war.kills).toEqual({ ants: 2, enemies: 0 });
  // With the red queen dead and no red ants left, the next count of the ground ends the war.
  run(war, 30);
  expect(war.status).toBe("victory");
});

test("the player leads others, passes control on, and takes over when their ant has died", () => {
  const [war, mine, near, far] = warOf(
    { colony: "black", isPlayerControlled: true, x: 100, y: 35 },
    { colony: "black", x: 103, y: 35 },
    { colony: "black", x: 106, y: 35 },
  );
  // The near ant is 3 away and joins; the far one is 6 away and doesn't. The player's own ant
  // never follows itself.
  callFollowers(war);
  expect([mine, near, far].map((ant) => ant!.followingPlayer)).toEqual([false, true, false]);
  passControl(war);
  expect(near!.isPlayerControlled).toBe(true);
  expect(mine!.isPlayerControlled).toBe(false);
  near!.health = 0;
  // One step takes the dead ant out of the list, which leaves nobody under control.
  run(war, 1);
  steer(war, { x: 1, y: 0 });
  passControl(war);
  switchLayer(war);
  // The orders without a controlled ant don't throw, and in the end exactly one ant has control:
  // the first in the list, the queen.
  expect(war.ants.black.filter((ant) => ant.isPlayerControlled)).toEqual([war.ants.black[0]]);
});

test("upgrades cost more each time, end at their highest level, and do what they say", () => {
  const war = calmWar();
  const worker = war.ants.black[2]!;
  buyAntWarUpgrade(war, "damage");
  buyAntWarUpgrade(war, "damage");
  // The first level costs 100, all the food there is. The second would cost 200, so that call
  // changes nothing.
  expect([war.stats.black.food, war.upgradeLevels]).toEqual([0, { damage: 1 }]);
  war.stats.black.food = 10_000;
  // Three of the nine calls buy a level, for 80, 160 and 240; the others find no price and take no
  // food.
  for (let i = 0; i < 9; i++) buyAntWarUpgrade(war, "spawn");
  expect([war.upgradeLevels.spawn, war.stats.black.food, upgradePrice(war.upgradeLevels, "spawn")]).toEqual([
    3,
    10_000 - 80 - 160 - 240,
    undefined,
  ]);
  buyAntWarUpgrade(war, "health");
  // An ant that already lives gains too: 50 * 1.2 is 60.
  expect(worker.health).toBe(60);
  beginNewWorld(war);
  // A new world keeps the upgrades, so new black workers begin with 60, while red ones stay at 20.
  expect([war.ants.black[2]!.health, war.ants.red[2]!.health, war.upgradeLevels.health]).toEqual([60, 20, 1]);
});
