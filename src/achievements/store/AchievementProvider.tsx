import type { ReactNode } from "react";
import { AchievementContext, type AchievementsValue } from "./context";

const QUIET: AchievementsValue = {
  unlockedAchievements: [],
  achievementProgress: {},
  stats: { totalPoints: 0, unlockedCount: 0, totalCount: 0, byCategory: {} },
  checkAndUnlockAchievements: async () => undefined,
  triggerAchievementCheck: async () => undefined,
  markAchievementAsSeen: () => undefined,
  newlyUnlockedAchievements: [],
  clearNewlyUnlocked: () => undefined,
  removeNewlyUnlocked: () => undefined,
  hasAchievement: () => false,
  unlockAchievement: () => undefined,
};

export function AchievementProvider({ children }: { children: ReactNode }) {
  return <AchievementContext value={QUIET}>{children}</AchievementContext>;
}
