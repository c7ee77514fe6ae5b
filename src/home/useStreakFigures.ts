import { useEffect, useMemo } from "react";
import { travelFigures } from "#/journal/figures/travelFigures";
import { useAchievements } from "#/achievements/store/context";
import type { JournalEntry } from "#/journal/entry";
import { isPhone } from "#/lib/isPhone";
import { useLatest } from "#/lib/useLatest";
import { buildHeatmapGrid, buildStreakHighlight, computeStreakStats } from "#/journal/figures/streaks";
import { buildWeek, newestEntryByDay } from "./week";

/** What the streak card shows; counted again only when the entries change. */
export function useStreakFigures(entries: readonly JournalEntry[]) {
  return useMemo(() => {
    const stats = computeStreakStats(entries);
    const grid = buildHeatmapGrid(isPhone() ? 21 : 24, stats.streakDays, entries);
    return {
      ...stats,
      grid,
      entriesByDay: newestEntryByDay(entries, grid[0]?.[0]?.date ?? ""),
      week: buildWeek(stats.streakDays),
      highlight: buildStreakHighlight(stats.currentStreak, stats.streakDays),
    };
  }, [entries]);
}

export type StreakFigures = ReturnType<typeof useStreakFigures>;

/** Tells the achievement rules how far the user has come, whenever the entries change. */
export function useAchievementFeed(entries: JournalEntry[], figures: StreakFigures): void {
  const { checkAndUnlockAchievements } = useAchievements();
  const latest = useLatest(checkAndUnlockAchievements);
  const { currentStreak, longestStreak } = figures;
  useEffect(() => {
    if (entries.length === 0) return;
    latest
      .current(entries, { currentStreak, longestStreak, ...travelFigures(entries) })
      .catch((error) => console.error("The achievement rules failed:", error));
  }, [entries, currentStreak, longestStreak, latest]);
}
