/*
 * Counts how much of the surface each colony holds, lets the ants above ground claim the cells
 * they stand on, and decides whether the war has ended. An ended war is also paused, which stops
 * further steps.
 */
import { cellUnder, SURFACE_CELLS } from "./grid";
import type { AntWar, AntWarAnt, Colony } from "./war";

/** Once a second: how the ground is shared, whom it goes to, and whether the war is over. */
export function passTerritory(war: AntWar): void {
  const { ants, territoryControl: shares } = war;
  // Counted before the claims, so the shares show the ground as it was before this round.
  const counted = countShares(war);
  for (const ant of [...ants.black, ...ants.red]) claim(war, ant);
  Object.assign(shares, counted);

  if (shares.black >= 95) war.unlockAchievement("vivera2_domination");
  if (isBeaten(ants.red) || shares.black >= 90) {
    end(war, "victory");
    war.unlockAchievement("vivera2_victory");
  }
  // Comes after the victory, so when both colonies are beaten the war ends as a defeat.
  if (isBeaten(ants.black) || (shares.black <= 10 && shares.red >= 70)) end(war, "defeat");
}

const isBeaten = (ants: readonly AntWarAnt[]) =>
  ants.length < 5 && !ants.some(({ type }) => type === "queen");

function end(war: AntWar, status: "victory" | "defeat"): void {
  war.status = status;
  war.isPaused = true;
}

function countShares({ territory }: AntWar): Record<Colony, number> {
  const cells = { black: 0, red: 0 };
  for (const { owner } of territory) if (owner) cells[owner] += 1;
  const share = (count: number) => Math.round((count / SURFACE_CELLS) * 100);
  return { black: share(cells.black), red: share(cells.red) };
}

/** Whoever walks on the ground holds it, or wears down the enemy's hold. */
function claim({ territory }: AntWar, ant: AntWarAnt): void {
  if (ant.underground) return;
  const cell = territory[cellUnder(ant)]!;
  if (cell.owner === ant.colony) cell.strength = Math.min(100, cell.strength + 2);
  else if (!cell.owner) Object.assign(cell, { owner: ant.colony, strength: 10 });
  else {
    // A fresh hold of 10 falls to 7, 4, 1 and -2, so the fourth claim takes the cell.
    cell.strength -= 3;
    if (cell.strength <= 0) Object.assign(cell, { owner: ant.colony, strength: 5 });
  }
}
