import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { inTurnAcrossWindows } from "#/lib/queue";

/**
 * Brings the points on this device up to a total that another device or the account has; answers whether any
 * were missing. In turn, and reading directly before it adds: two at once would book the same points twice.
 */
export function raiseTotalXP(total: number): Promise<boolean> {
  return inTurnAcrossWindows("points", async () => {
    const { level } = api();
    const { totalXP } = await level.getUserLevel();
    if (!(total > totalXP)) return false;
    await level.addXP(total - totalXP, 0);
    sendWindowEvent("level-xp-external-update");
    return true;
  });
}
