import { useEffect } from "react";
import { useAchievements } from "#/achievements/store/context";
import { noteFlag, readFlag } from "#/lib/storage";
import type { FlagKey } from "#/lib/storedKeys";

/** The first opening ever leaves a mark and unlocks an achievement. */
export function useFirstGame(mark: FlagKey, achievementId: string): void {
  const { unlockAchievement } = useAchievements();
  useEffect(() => {
    if (readFlag(mark)) return;
    noteFlag(mark);
    unlockAchievement(achievementId);
  }, [mark, achievementId, unlockAchievement]);
}
