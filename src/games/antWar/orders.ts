/** What the player's keys do to the war, also while it is paused. Without an ant of one's own most do nothing. */
import { type Block, blockAround, changeCells, distance, within } from "./grid";
import { dug, playerAnt } from "./moves";
import { ANT_WAR_UNDERGROUND_DEPTH, ANT_WAR_WORLD_WIDTH, NESTS } from "./tables";
import { upgradeFactor } from "./upgrades";
import type { AntWar, AntWarAnt, Place } from "./war";

const REACH = 3;
const STRENGTH = 15;

/** One cell up, down, left or right. The other part of the heading stays, so two keys make a diagonal. */
export function steer(war: AntWar, direction: Place): void {
  const ant = playerAnt(war);
  if (!ant) return;
  war.direction = direction;
  const { x, y } = direction;
  if (x !== 0) ant.dx = x;
  else ant.dy = y;
  if (!ant.underground) return;
  const wide = x === 0 ? 2 : 0;
  const high = 2 - wide;
  const [column, row] = [Math.floor(ant.x), Math.floor(ant.y)];
  const block: Block = {
    left: column - wide + Math.min(0, 5 * x),
    right: column + wide + Math.max(0, 5 * x),
    top: row - high + Math.min(0, 5 * y),
    bottom: row + high + Math.max(0, 5 * y),
  };
  changeCells(war.underground, block, dug);
  ant.x = within(0, ANT_WAR_WORLD_WIDTH - 1, ant.x + x);
  ant.y = within(0, ANT_WAR_UNDERGROUND_DEPTH - 1, ant.y + y);
}

/** A corridor where the player went last. */
export function digCorridor(war: AntWar): void {
  const ant = playerAnt(war);
  if (!ant?.underground) return;
  const { x, y } = war.direction;
  for (let i = 0; i <= 5; i++) {
    changeCells(war.underground, blockAround({ x: ant.x + i * x, y: ant.y + i * y }, 0), dug);
  }
  changeCells(war.underground, blockAround(ant, 1), dug);
}

export function makeChamber(war: AntWar): void {
  const ant = playerAnt(war);
  if (!ant?.underground) return;
  changeCells(war.underground, blockAround(ant, 1), (soil) => (soil === "queen_chamber" ? soil : "chamber"));
}

export function attack(war: AntWar): void {
  const ant = playerAnt(war);
  if (!ant) return;
  const damage = STRENGTH * upgradeFactor(war.upgradeLevels, "damage");
  const kills = { ...war.kills };
  const hit = (victim: Place & { health: number }): boolean => {
    if (victim.health <= 0 || distance(victim, ant) > REACH) return false;
    victim.health -= damage;
    return victim.health <= 0;
  };
  for (const enemy of war.ants.red) if (enemy.underground === ant.underground && hit(enemy)) kills.ants += 1;
  for (const predator of war.predators) if (hit(predator)) kills.enemies += 1;
  war.kills = kills;
}

/** Those near the player begin to follow, or stop. */
export function callFollowers(war: AntWar): void {
  const ant = playerAnt(war);
  if (!ant) return;
  for (const other of war.ants.black) {
    if (other !== ant && distance(other, ant) <= 5) other.followingPlayer = !other.followingPlayer;
  }
}

/** Below ground or up again; whoever has lost their ant takes over the first. Answers where the ant is now. */
export function switchLayer(war: AntWar): "surface" | "underground" {
  let ant = playerAnt(war);
  const isUp = ant?.underground;
  if (!ant) {
    ant = war.ants.black[0];
    if (!ant) return "underground";
    ant.isPlayerControlled = true;
  }
  ant.underground = !isUp;
  ant.y = isUp ? NESTS.black.y : 2;
  return isUp ? "surface" : "underground";
}

export function passControl(war: AntWar): void {
  const ant = playerAnt(war);
  if (!ant) return;
  const isNear = (other: AntWarAnt) =>
    other !== ant && other.type !== "queen" && distance(other, ant) <= REACH;
  const next = war.ants.black.find(isNear);
  if (!next) return;
  ant.isPlayerControlled = false;
  next.isPlayerControlled = true;
}
