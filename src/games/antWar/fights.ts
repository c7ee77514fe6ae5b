/*
 * Settles single blows by lowering health in place. Health may fall below zero, and the dead are
 * not removed here, so callers have to check for it.
 */
import { BLACK_CASTES, PREDATORS } from "./tables";
import { upgradeFactor } from "./upgrades";
import type { AntWar, AntWarAnt, AntWarPredator } from "./war";

/** Both colonies hit by the same table; only the black one can buy more. */
const damageOf = (war: AntWar, { type, colony }: AntWarAnt): number =>
  BLACK_CASTES[type].damage * (colony === "black" ? upgradeFactor(war.upgradeLevels, "damage") : 1);

export function resolveAntFight(war: AntWar, attacker: AntWarAnt, defender: AntWarAnt): void {
  // Damage 10 takes 8 to 12 health.
  defender.health -= damageOf(war, attacker) * (0.8 + 0.4 * war.random());
  // Three times in ten the defender strikes back at half its damage, even if this blow killed it.
  if (war.random() < 0.3) attacker.health -= damageOf(war, defender) * 0.5;
}

export function resolvePredatorFight(war: AntWar, soldier: AntWarAnt, predator: AntWarPredator): void {
  predator.health -= damageOf(war, soldier) * (0.8 + 0.4 * war.random());
  soldier.health -= PREDATORS[predator.type].damage * (0.5 + 0.5 * war.random());
}
