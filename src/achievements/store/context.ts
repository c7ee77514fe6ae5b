import type { JournalEntry } from "#/journal/entry";
import { createRequiredContext } from "#/lib/createRequiredContext";
import type { UnlockedAchievement } from "#/settings/record";
import type { AchievementCategory, AchievementDefinition } from "../catalogue/definition";
import type { AchievementCheckStats } from "../rules/figures";

export interface AchievementStats {
  totalPoints: number;
  unlockedCount: number;
  totalCount: number;
  /** Categories without an unlock are absent. */
  byCategory: Partial<Record<AchievementCategory, number>>;
}

export interface AchievementsValue {
  /** The stored list has been read; before, it looks as if nothing were unlocked. */
  isLoaded: boolean;
  /** In the order in which they came. */
  unlockedAchievements: readonly UnlockedAchievement[];
  /** Always empty. */
  achievementProgress: Record<string, number>;
  stats: AchievementStats;
  checkAndUnlockAchievements: (
    entries?: readonly JournalEntry[],
    stats?: AchievementCheckStats,
  ) => Promise<void>;
  /** Reads all entries and applies the rules to them. */
  triggerAchievementCheck: () => Promise<void>;
  markAchievementAsSeen: (id: string) => void;
  /** Unlocked and not announced yet. */
  newlyUnlockedAchievements: readonly AchievementDefinition[];
  clearNewlyUnlocked: () => void;
  removeNewlyUnlocked: (id: string) => void;
  hasAchievement: (id: string) => boolean;
  /** Does nothing for an achievement that is held or unknown. */
  unlockAchievement: (id: string) => void;
}

export const [AchievementContext, useAchievements, useOptionalAchievements] =
  createRequiredContext<AchievementsValue>("useAchievements must be used within AchievementProvider");
