import type { RankDefinition } from "#/lib/config";

type RankId = RankDefinition["id"] | (string & {});

/** Tones of the ranks whose own colour is too pale for a light page. */
const DEEPER: Partial<Record<string, string>> = {
  advanced: "#71717A",
  professional: "#B8860B",
  platinum: "#8B8680",
};

export const isPaleRank = (rankId: RankId): boolean => Object.hasOwn(DEEPER, rankId);

export const getRankBadgeBackground = (rankId: RankId, color: string, isLightTheme: boolean): string =>
  isLightTheme && isPaleRank(rankId) ? "#1f2937" : `linear-gradient(135deg, ${color}40, ${color}20)`;

export const getRankAccentColor = (rankId: RankId, color: string, isLightTheme: boolean): string =>
  (isLightTheme && isPaleRank(rankId) && DEEPER[rankId]) || color;
