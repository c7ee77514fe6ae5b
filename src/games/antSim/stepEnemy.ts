/*
 * Moves one enemy by one step and settles its fight. It turns to the nearest ant and moves, and
 * then those in its range bite while it may kill one of them. The order matters: range is measured
 * after the move. The enemy is changed in place, a dead ant leaves the world's list here, and the
 * caller drops the enemy on a false answer.
 */
import type { Random } from "../frame/random";
import { headFor, nearest } from "./stepAnt";
import { antLevelInfo, antXpForLevel, ENEMY_TYPES } from "./tables";
import {
  type AntSimEnemy,
  type AntVivEra,
  clamp,
  indexOf,
  isInside,
  randomHeading,
  type World,
} from "./world";

/** Kills lift an ant up to here; only deliveries go on. */
const TOP_BY_KILLS = 20;

/** One step of one enemy: it hunts the nearest ant and fights all that are in reach. Answers whether it lives. */
export function stepEnemy(world: World, enemy: AntSimEnemy, random: Random): boolean {
  // No limit to its sight: it finds an ant anywhere in the world.
  const prey = nearest(world.ants, enemy);
  if (prey) headFor(enemy, prey);
  else if (random() < 0.02) Object.assign(enemy, randomHeading(random));
  move(world, enemy, random);

  const { killRange } = ENEMY_TYPES[enemy.size];
  const attackers = world.ants.filter(({ x, y }) => Math.hypot(x - enemy.x, y - enemy.y) < killRange);
  return attackers.length === 0 || fight(world, { enemy, attackers, random });
}

function move({ cells }: World, enemy: AntSimEnemy, random: Random): void {
  const { speed } = ENEMY_TYPES[enemy.size];
  const x = enemy.x + enemy.dx * speed;
  const y = enemy.y + enemy.dy * speed;
  if (isInside(x, y)) {
    if (cells[indexOf(x, y)] === "wall") {
      // Turned back with up to 0.25 added or taken on each axis, and no move in this step.
      enemy.dx = -enemy.dx + (random() - 0.5) * 0.5;
      enemy.dy = -enemy.dy + (random() - 0.5) * 0.5;
    } else {
      enemy.x = x;
      enemy.y = y;
    }
  }
  enemy.x = clamp(enemy.x, 1, 78);
  enemy.y = clamp(enemy.y, 1, 58);
}

function fight(
  world: World,
  { enemy, attackers, random }: { enemy: AntSimEnemy; attackers: AntVivEra[]; random: Random },
): boolean {
  const { damage, xp } = ENEMY_TYPES[enemy.size];
  for (const { level } of attackers) enemy.hp -= 0.1 * antLevelInfo(level).strength;

  // Of equally low levels the first is the victim.
  const victim = attackers.reduce((weakest, ant) => (ant.level < weakest.level ? ant : weakest));
  // A large enemy kills a level 1 ant with 0.06, one of level 5, which has strength 2, with 0.03.
  const isKilled = random() < (damage * 0.02) / antLevelInfo(victim.level).strength;
  if (isKilled) {
    world.ants = world.ants.filter((ant) => ant !== victim);
    enemy.killCount++;
  }
  // Twenty bites of a tenth are two, also for a computer.
  if (enemy.hp > 1e-9) return true;
  // A victim killed in this same step still counts in the division, and its share is lost: 15
  // among four gives 3 each.
  const share = Math.floor(xp / attackers.length);
  for (const ant of attackers) if (!isKilled || ant !== victim) reward(ant, share);
  return false;
}

function reward(ant: AntVivEra, xp: number): void {
  ant.xp += xp;
  ant.kills++;
  // One reward can lift several levels. The price is taken off after the level went up, so it is
  // that of the level just reached.
  while (ant.level < TOP_BY_KILLS && ant.xp >= antXpForLevel(ant.level + 1)) {
    ant.level++;
    ant.xp -= antXpForLevel(ant.level);
  }
}
