import { ANT_WAR_UPGRADES, type UpgradeId } from "./tables";
import type { AntWar } from "./war";

type Levels = AntWar["upgradeLevels"];

/** What an upgrade makes of the black colony's own value: 1.2 after two levels of 10 %. */
export const upgradeFactor = (levels: Levels, id: UpgradeId): number =>
  1 + ANT_WAR_UPGRADES[id].bonus * (levels[id] ?? 0);

/** What an ant of the black colony costs to raise, in whole food. */
export const birthCost = (levels: Levels, usual: number): number =>
  Math.round(usual * upgradeFactor(levels, "spawn"));

/** In the black colony's food; undefined at the highest level. */
export function upgradePrice(levels: Levels, id: UpgradeId): number | undefined {
  const { cost, maxLevel } = ANT_WAR_UPGRADES[id];
  const level = levels[id] ?? 0;
  return level < maxLevel ? cost * (level + 1) : undefined;
}

export function buyAntWarUpgrade(war: AntWar, id: UpgradeId): void {
  const price = upgradePrice(war.upgradeLevels, id);
  if (price === undefined || war.stats.black.food < price) return;
  const before = upgradeFactor(war.upgradeLevels, "health");
  war.stats.black.food -= price;
  war.upgradeLevels = { ...war.upgradeLevels, [id]: (war.upgradeLevels[id] ?? 0) + 1 };
  // The living gain by it, too.
  const growth = upgradeFactor(war.upgradeLevels, "health") / before;
  if (growth === 1) return;
  for (const ant of war.ants.black) {
    ant.health *= growth;
    ant.maxHealth *= growth;
  }
}
