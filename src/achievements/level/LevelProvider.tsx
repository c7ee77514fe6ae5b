import type { ReactNode } from "react";
import { api } from "#/bridge/api";
import { getRankForLevel } from "#/lib/config";
import { LevelContext, type LevelValue } from "./context";

const QUIET: LevelValue = {
  currentLevel: 0,
  currentXP: 0,
  totalXP: 0,
  totalWordsWritten: 0,
  totalEntriesCreated: 0,
  xpNeededForNextLevel: 0,
  xpProgressPercent: 0,
  currentRank: getRankForLevel(0),
  isLoading: true,
  addXP: (xp, words) => api().level.addXP(xp, words),
  refreshLevel: async () => undefined,
  calculateEntryXP: () => 0,
};

export function LevelProvider({ children }: { children: ReactNode }) {
  return <LevelContext value={QUIET}>{children}</LevelContext>;
}
