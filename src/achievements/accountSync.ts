import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { createQueue } from "#/lib/queue";
import { readStoredJson } from "#/lib/storage";
import type { UnlockedAchievement } from "#/settings/record";
import { raiseTotalXP } from "./level/raiseTotalXP";

// One run at a time: two would book the same points twice.
const inTurn = createQueue();

/** Brings the achievements and the points on this device and those of the account together. */
export const AchievementAccountSync = (): Promise<void> => inTurn(syncWithAccount);

async function readTotalXP(): Promise<number | undefined> {
  try {
    return (await api().level.getUserLevel()).totalXP;
  } catch (error) {
    console.warn("[AchievementAccountSync] The level can't be read:", error);
    return undefined;
  }
}

async function syncWithAccount(): Promise<void> {
  const { level, userAccount } = api();
  if (!userAccount?.syncAchievements || !level?.getUserLevel || !level.addXP) return;
  try {
    const stored = readStoredJson<unknown>("unlockedAchievements", []);
    const unlocked = Array.isArray(stored) ? (stored as UnlockedAchievement[]) : [];
    const totalXP = await readTotalXP();
    const answer = await userAccount
      .syncAchievements({
        achievements: unlocked
          .filter((record) => record?.achievementId)
          .map(({ achievementId, unlockedAt }) => ({ id: achievementId, unlockedAt })),
        xp: totalXP ?? 0,
        titles: [],
      })
      .catch(() => undefined);
    if (!answer?.success || !answer.data) return;

    const { achievements, xp } = answer.data;
    const pulled = (Array.isArray(achievements) ? achievements : [])
      .filter((item) => item?.id)
      .map(({ id, unlockedAt }) => ({
        achievementId: id,
        unlockedAt: unlockedAt || new Date().toISOString(),
      }));
    if (pulled.length > 0) sendWindowEvent("quillaby:achievements-pull", pulled);

    if (typeof xp === "number") await raiseTotalXP(xp);
  } catch (error) {
    console.warn("[AchievementAccountSync] sync failed:", error);
  }
}
