/*
 * Connects the achievement store with React. One store is created per mounted provider, opened by
 * an effect and closed by its cleanup; its snapshots are turned into the context value, together
 * with lookups and totals derived from the unlocked list.
 */
import { type ReactNode, useEffect, useMemo, useState, useSyncExternalStore } from "react";
import { useAppMode } from "#/frame/appMode/context";
import { useLatest } from "#/lib/useLatest";
import { ACHIEVEMENT_DEFINITIONS, findAchievement, sumPoints } from "../catalogue/catalogue";
import { createAchievements } from "./achievements";
import { AchievementContext, type AchievementStats, type AchievementsValue } from "./context";
import { useEntryChecks } from "./useEntryChecks";

/**
 * Two ids of one category give that category 2; an id without a catalogue entry counts in
 * unlockedCount only.
 */
function countUp(ids: ReadonlySet<string>): AchievementStats {
  const byCategory: AchievementStats["byCategory"] = {};
  for (const id of ids) {
    const category = findAchievement(id)?.category;
    if (category) byCategory[category] = (byCategory[category] ?? 0) + 1;
  }
  return {
    totalPoints: sumPoints(ids),
    unlockedCount: ids.size,
    totalCount: ACHIEVEMENT_DEFINITIONS.length,
    byCategory,
  };
}

/** Gives the pages what has been unlocked, from one unlock of the journal to the next lock. */
export function AchievementProvider({ children }: { children: ReactNode }) {
  const { isMinimalMode } = useAppMode();
  // The store outlives many renders, so it reads the mode through this ref instead of keeping the
  // first value.
  const isMinimal = useLatest(isMinimalMode);
  const [achievements] = useState(() => createAchievements(() => isMinimal.current));
  const { isLoaded, unlocked, fresh } = useSyncExternalStore(achievements.subscribe, achievements.get);
  useEffect(() => achievements.open(), [achievements]);
  useEntryChecks(achievements.operations);

  // Recomputed when the list is replaced, not when only the fresh ones change.
  const figures = useMemo(() => {
    const ids = new Set(unlocked.map(({ achievementId }) => achievementId));
    return { hasAchievement: (id: string) => ids.has(id), stats: countUp(ids) };
  }, [unlocked]);
  const value = useMemo<AchievementsValue>(
    () => ({
      ...achievements.operations,
      ...figures,
      isLoaded,
      unlockedAchievements: unlocked,
      newlyUnlockedAchievements: fresh,
      achievementProgress: {},
    }),
    [achievements, figures, isLoaded, unlocked, fresh],
  );
  return <AchievementContext value={value}>{children}</AchievementContext>;
}
