import { getRankForLevel, LEVEL_SYSTEM, type RankDefinition } from "#/lib/config";
import { pick } from "#/lib/text";
import type { EntryXPType } from "./context";

export const rankName = ({ de, en, es, fr, it }: RankDefinition, lang: string): string =>
  pick(lang, { de, en, es, fr, it });

/** A level to announce; the first one of a rank gets the whole screen. */
export interface LevelUp {
  level: number;
  isRankUp: boolean;
  oldRank: RankDefinition;
  newRank: RankDefinition;
}

/** One announcement for each level crossed, in rising order. */
export function levelUpsBetween(oldLevel: number, newLevel: number): LevelUp[] {
  return Array.from({ length: Math.max(0, newLevel - oldLevel) }, (_, i) => {
    const level = oldLevel + 1 + i;
    const oldRank = getRankForLevel(level - 1);
    const newRank = getRankForLevel(level);
    return { level, isRankUp: oldRank !== newRank, oldRank, newRank };
  });
}

const { PER_WORD, PER_ENTRY, MAX_XP_PER_ENTRY } = LEVEL_SYSTEM.XP_REWARDS;

export function calculateEntryXP(words: number, entryType: EntryXPType): number {
  const bonus = Object.hasOwn(PER_ENTRY, entryType) ? PER_ENTRY[entryType] : 0;
  return Math.min(Math.min(words * PER_WORD, MAX_XP_PER_ENTRY.words) + bonus, MAX_XP_PER_ENTRY.total);
}
