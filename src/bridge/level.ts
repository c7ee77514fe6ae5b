import { calculateXPForLevel } from "#/lib/config";
import { readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import type { LevelBridge, LevelData, LevelHistoryEntry } from "./contract/account";

const LEVEL_KEY = "qb_level";

type LevelRecord = Omit<LevelData, "currentLevel" | "currentXP"> & { history: LevelHistoryEntry[] };

/** More than a long life of writing brings. */
const MOST = 1e9;

/** What is no number, stored or awarded, would make every later total none either; 1e300 points never end to count. */
const countOf = (value: unknown): number =>
  typeof value === "number" && value <= MOST ? Math.max(value, 0) : 0;

function readRecord(): LevelRecord {
  const stored = readStoredJson<Partial<LevelRecord> | null>(LEVEL_KEY, null);
  return {
    totalXP: countOf(stored?.totalXP),
    totalWordsWritten: countOf(stored?.totalWordsWritten),
    totalEntriesCreated: countOf(stored?.totalEntriesCreated),
    lastUpdated: stored?.lastUpdated ?? new Date().toISOString(),
    history: Array.isArray(stored?.history) ? stored.history : [],
  };
}

/** The level that so many points reach, and what is left of them inside it. */
export function levelFromTotalXP(total: number): { level: number; currentXP: number } {
  let level = 0;
  let currentXP = Math.max(total, 0);
  for (;;) {
    const needed = calculateXPForLevel(level + 1);
    if (currentXP < needed) return { level, currentXP };
    currentXP -= needed;
    level += 1;
  }
}

export const level: LevelBridge = {
  getUserLevel: async () => {
    const { totalXP, totalWordsWritten, totalEntriesCreated, lastUpdated } = readRecord();
    const { level: currentLevel, currentXP } = levelFromTotalXP(totalXP);
    return { currentLevel, currentXP, totalXP, totalWordsWritten, totalEntriesCreated, lastUpdated };
  },

  addXP: async (points, words) => {
    const record = readRecord();
    const totalXP = record.totalXP + countOf(points);
    const lastUpdated = new Date().toISOString();
    const oldLevel = levelFromTotalXP(record.totalXP).level;
    const { level: newLevel, currentXP } = levelFromTotalXP(totalXP);
    const reached = Array.from({ length: newLevel - oldLevel }, (_, i) => ({
      id: crypto.randomUUID(),
      level: oldLevel + 1 + i,
      reachedAt: lastUpdated,
      totalXP,
    }));
    writeStoredJson(LEVEL_KEY, {
      ...record,
      totalXP,
      totalWordsWritten: record.totalWordsWritten + countOf(words),
      lastUpdated,
      history: [...record.history, ...reached],
    });
    return { leveledUp: newLevel > oldLevel, oldLevel, newLevel, currentXP, totalXP };
  },

  getLevelHistory: async () => readRecord().history,

  reset: async () => {
    removeStored(LEVEL_KEY);
    return { success: true };
  },
};
