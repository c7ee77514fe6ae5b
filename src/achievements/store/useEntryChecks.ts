import { useEffect } from "react";
import { entriesList } from "#/journal/entries/entriesList";
import type { AchievementsValue } from "./context";

type Checks = Pick<AchievementsValue, "checkAndUnlockAchievements" | "triggerAchievementCheck">;

const report = (error: unknown) => console.error("Achievement check failed:", error);

/** Looks for what has been earned whenever something was written in the journal. */
export function useEntryChecks({ checkAndUnlockAchievements, triggerAchievementCheck }: Checks): void {
  useEffect(
    () =>
      entriesList.hearWritten("achievements", ({ isNew }) => {
        const { entries } = entriesList.getState();
        if (isNew) setTimeout(() => void checkAndUnlockAchievements(entries, {}).catch(report), 100);
        triggerAchievementCheck().catch(report);
      }),
    [checkAndUnlockAchievements, triggerAchievementCheck],
  );
}
