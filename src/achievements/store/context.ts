import type { JournalEntry } from "#/journal/entry";
import { createRequiredContext } from "#/lib/createRequiredContext";
import type { UnlockedAchievement } from "#/settings/record";

/** One achievement of the catalogue; titles and descriptions by language code. */
export interface AchievementDefinition {
  id: string;
  category: string;
  points: number;
  icon: string;
  title: Partial<Record<string, string>>;
  description: Partial<Record<string, string>>;
  hidden?: boolean;
  [field: string]: unknown;
}

export interface AchievementStats {
  totalPoints: number;
  unlockedCount: number;
  totalCount: number;
  byCategory: Partial<Record<string, number>>;
}

/** Figures that a caller knows better than the entries do, such as `tour_completed`. */
export type AchievementCheckStats = Record<string, unknown>;

export interface AchievementsValue {
  unlockedAchievements: UnlockedAchievement[];
  achievementProgress: Record<string, number>;
  stats: AchievementStats;
  checkAndUnlockAchievements: (entries: JournalEntry[], stats: AchievementCheckStats) => Promise<void>;
  /** Reads all entries and applies the rules to them. */
  triggerAchievementCheck: () => Promise<void>;
  markAchievementAsSeen: (id: string) => void;
  newlyUnlockedAchievements: AchievementDefinition[];
  clearNewlyUnlocked: () => void;
  removeNewlyUnlocked: (id: string) => void;
  hasAchievement: (id: string) => boolean;
  unlockAchievement: (id: string) => void;
}

export const [AchievementContext, useAchievements, useOptionalAchievements] =
  createRequiredContext<AchievementsValue>("useAchievements must be used within AchievementProvider");
