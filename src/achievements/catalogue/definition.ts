import type { RankDefinition } from "#/lib/config";
import type { LanguageCode } from "#/lib/text";

export type AchievementCategory =
  | "entries"
  | "streaks"
  | "reflections"
  | "quillaby"
  | "special"
  | "levels"
  | "travel";

export type Rarity = "common" | "rare" | "epic" | "legendary";

export type AchievementTexts = Record<LanguageCode, string>;

export interface AchievementDefinition {
  /** Kept by journals, accounts and backups for good: an id never changes and never goes. */
  id: string;
  title: AchievementTexts;
  description: AchievementTexts;
  points: number;
  icon: string;
  category: AchievementCategory;
  /** The condition in words of data. What unlocks is decided by the rules; change both together. */
  requirement: {
    type: string;
    count?: number;
    rank?: RankDefinition["id"];
    metadata?: { difficulty: string; secondsUnder: number; hints?: number; notes?: boolean };
  };
  rarity: Rarity;
  /** A secret until it is unlocked. */
  hidden?: boolean;
  /** What the avatar gets with it. */
  reward?: { type: "outfit"; value: string } | { type: "avatar_item"; itemType: string; itemId: string };
}
