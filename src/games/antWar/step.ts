/*
 * Moves the war on by one step: time, rain and trails first, then black ants, red ants and
 * predators, then the dead are taken out, and hazards, births and counts follow. The parts share
 * the one war object and change it in place, so their order matters. Chance comes from the war's
 * own `random`, which lets a test fix the outcome.
 */
import {
  antsOutside,
  mayBringHazard,
  mayBringPredator,
  updateAntWarPredator,
  updateHazards,
} from "./dangers";
import { distance, within } from "./grid";
import { moveAntWarAnt } from "./moves";
import {
  ANT_WAR_MAX_COLONY,
  ANT_WAR_PHEROMONE_DECAY,
  ANT_WAR_SEASONS,
  ANT_WAR_UNDERGROUND_DEPTH,
  ANT_WAR_WORLD_WIDTH,
  BLACK_CASTES,
  NESTS,
  QUEEN_PLACES,
  type Season,
} from "./tables";
import { passTerritory } from "./territory";
import { birthCost, upgradeFactor } from "./upgrades";
import type { AntWar, AntWarAnt, Colony } from "./war";
import { anyHeading, makeAnt } from "./world";

/** One step of the whole war. What comes first decides what the later parts find. */
export function stepAntWar(war: AntWar): void {
  if (war.isPaused) return;
  const wasRaining = war.isRaining;
  // Births are judged by this amount, so food brought in during the step pays for nobody until the
  // next. Both black births look at the same number: with 25, one for 20 and one for 10 leave -5.
  const foodBefore = { black: war.stats.black.food, red: war.stats.red.food };
  passTime(war, 0.001 * war.speed);
  mayRain(war);
  // Rain that starts in this step washes the trails from the next one on.
  fadeTrails(war, wasRaining ? 0.95 : 1);
  const { rainChance } = ANT_WAR_SEASONS[war.season];

  for (const ant of war.ants.black) moveBlackAnt(war, ant);
  mayHatchBelow(war, foodBefore.black);
  for (const ant of war.ants.red) moveRedAnt(war, ant);
  // Gathered after both colonies have moved, so predators hunt the ants where they now stand.
  const outside = antsOutside(war);
  for (const predator of war.predators) {
    if (predator.health > 0) updateAntWarPredator(war, predator, outside);
  }
  const lives = ({ health }: { health: number }) => health > 0;
  // The dead are taken out after everyone has moved, so no list changes while it is walked. The
  // filters make new arrays, so a list taken from the war earlier is out of date from here on.
  war.ants = { black: war.ants.black.filter(lives), red: war.ants.red.filter(lives) };
  war.predators = war.predators.filter(lives);

  mayBringHazard(war);
  updateHazards(war);
  mayBringPredator(war);
  for (const colony of ["black", "red"] as const) {
    spawnAntAtNest(war, colony, foodBefore[colony]);
    war.stats[colony].population = war.ants[colony].length;
  }
  war.followers = war.ants.black.filter((ant) => ant.followingPlayer).length;

  war.steps += 1;
  // Besides the trickle above, every sixth step adds a whole unit; from 0 at speed 1, a day ends
  // at step 600 with 100.6.
  if (war.steps % 6 === 0) {
    passTime(war, 1);
    // In spring the chance is 0.3 * 0.02, or 0.6 %, at each sixth step, and it ends a rain as well
    // as starting one.
    if (war.random() < rainChance * 0.02) war.isRaining = !war.isRaining;
  }
  if (war.steps % 30 === 0) passTerritory(war);
}

const SEASONS = Object.keys(ANT_WAR_SEASONS) as Season[];

function passTime(war: AntWar, by: number): void {
  war.timeOfDay += by;
  if (war.timeOfDay < 100) return;
  // Keeps what runs over: 100.501 becomes 0.501.
  war.timeOfDay -= 100;
  war.dayCount += 1;
  // From a spring on day 1, summer comes on day 7, fall on 14, winter on 21, and spring again on
  // 28.
  if (war.dayCount % 7 === 0) war.season = SEASONS[(SEASONS.indexOf(war.season) + 1) % SEASONS.length]!;
}

/** Such rain ends by the clock, also while the game is paused. */
function mayRain(war: AntWar): void {
  if (war.random() >= 0.0001 * war.speed) return;
  war.isRaining = true;
  // Lasts from 5 to just under 15 seconds.
  setTimeout(() => (war.isRaining = false), 5000 + war.random() * 10_000);
}

function fadeTrails({ foodTrail, alarmTrail }: AntWar, washing: number): void {
  // A trail keeps 99.5 % of its strength per step, and about 94.5 % in rain.
  const left = ANT_WAR_PHEROMONE_DECAY * washing;
  for (const trail of [foodTrail, alarmTrail]) {
    for (let cell = 0; cell < trail.length; cell++) {
      const strength = trail[cell]!;
      // Numbers that shrink towards nothing make a processor slow.
      if (strength !== 0) trail[cell] = strength < 1e-6 ? 0 : strength * left;
    }
  }
}

function moveBlackAnt(war: AntWar, ant: AntWarAnt): void {
  // The queen is asked for first, since the player may control her and she must still stay in her
  // chamber. The player's own ant is not sent below by itself.
  if (ant.type === "queen") stayInChamber(ant);
  else if (ant.isPlayerControlled) moveAntWarAnt(war, ant);
  else if (ant.underground) moveBelow(war, ant);
  else {
    moveAntWarAnt(war, ant);
    if (!ant.hasFood || distance(ant, NESTS.black) > 5) return;
    ant.underground = true;
    ant.y = 0;
  }
}

function moveRedAnt(war: AntWar, ant: AntWarAnt): void {
  if (ant.type === "queen") stayInChamber(ant);
  else if (!ant.underground) moveAntWarAnt(war, ant);
}

function stayInChamber(queen: AntWarAnt): void {
  queen.underground = true;
  Object.assign(queen, QUEEN_PLACES[queen.colony]);
}

/** Down to the queen with food, up again without. */
function moveBelow(war: AntWar, ant: AntWarAnt): void {
  const queen = QUEEN_PLACES.black;
  let isUp = false;
  if (ant.hasFood) {
    // Goes a tenth of the way that is left, whatever the speed: from 6 cells off, the queen is
    // within 2 after 11 steps.
    ant.dx = (queen.x - ant.x) * 0.1;
    ant.dy = (queen.y - ant.y) * 0.1;
    ant.x += ant.dx;
    ant.y += ant.dy;
    if (distance(ant, queen) <= 2) {
      ant.hasFood = false;
      // Rounded to keep food whole: 12.5 at the first capacity level becomes 13.
      war.stats.black.food += Math.round(10 * upgradeFactor(war.upgradeLevels, "capacity"));
      isUp = true;
    }
  } else if (ant.y <= 0) isUp = true;
  else ant.y -= 0.5 * war.speed;

  ant.x = within(0, ANT_WAR_WORLD_WIDTH - 1, ant.x);
  ant.y = within(0, ANT_WAR_UNDERGROUND_DEPTH - 1, ant.y);
  if (!isUp) return;
  ant.underground = false;
  ant.y = NESTS.black.y;
}

/** Only the black colony has a nursery. `food` is what there was before this step. */
function mayHatchBelow(war: AntWar, food: number): void {
  const { random, ants, stats, upgradeLevels } = war;
  const cost = birthCost(upgradeLevels, 20);
  // Chance is drawn last, so a poor or full colony uses up no random number here.
  if (food < cost || ants.black.length >= ANT_WAR_MAX_COLONY || random() >= 0.01 * war.speed) return;
  stats.black.food -= cost;
  const type = random() < 0.2 ? "soldier" : "worker";
  const health = BLACK_CASTES[type].health * upgradeFactor(upgradeLevels, "health");
  ants.black.push({
    ...makeAnt(random, "black", 0),
    ...QUEEN_PLACES.black,
    id: Date.now(),
    type,
    dx: anyHeading(random),
    dy: -1,
    health,
    maxHealth: health,
    underground: true,
  });
}

/** `food` is what the colony had before this step. */
export function spawnAntAtNest(war: AntWar, colony: Colony, food: number): void {
  const { random, stats, upgradeLevels } = war;
  const ants = war.ants[colony];
  const isBlack = colony === "black";
  const cost = isBlack ? birthCost(upgradeLevels, 10) : 10;
  if (food < cost || ants.length >= ANT_WAR_MAX_COLONY || random() >= 0.01 * war.speed) return;
  // Hazards strike after the dead were taken out, so a queen without health can still be in the
  // list.
  if (!ants.some(({ type, health }) => type === "queen" && health > 0)) return;
  stats[colony].food -= cost;
  const health = BLACK_CASTES.worker.health * (isBlack ? upgradeFactor(upgradeLevels, "health") : 1);
  ants.push({
    ...makeAnt(random, colony, 4),
    type: random() < 0.2 ? "soldier" : "worker",
    health,
    maxHealth: health,
  });
}
