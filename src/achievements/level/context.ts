import type { AddXPResult } from "#/bridge/contract/account";
import type { RankDefinition } from "#/lib/config";
import { createRequiredContext } from "#/lib/createRequiredContext";

export type EntryXPType = "normal" | "quillaby" | "weeklyReflection" | "monthlyReflection";

export interface LevelValue {
  /** 0 until the first load. */
  currentLevel: number;
  /** Points inside the current level. */
  currentXP: number;
  totalXP: number;
  totalWordsWritten: number;
  totalEntriesCreated: number;
  xpNeededForNextLevel: number;
  /** 0 to 100. */
  xpProgressPercent: number;
  currentRank: RankDefinition;
  isLoading: boolean;
  addXP: (xp: number, words?: number) => Promise<AddXPResult>;
  refreshLevel: () => Promise<void>;
  calculateEntryXP: (words: number, entryType: EntryXPType) => number;
}

export const [LevelContext, useLevel, useOptionalLevel] = createRequiredContext<LevelValue>(
  "useLevel must be used within a LevelProvider",
);
