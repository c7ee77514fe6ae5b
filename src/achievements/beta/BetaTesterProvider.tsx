import { type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { useEntries } from "#/journal/entries/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { betaEvents } from "#/lib/usageFlags";
import { useLatest } from "#/lib/useLatest";
import { useMessageQueue } from "#/lib/useMessageQueue";
import { useAchievements } from "../store/context";
import { createBetaProgram } from "./betaProgram";
import { type BetaPointNotification, BetaTesterContext } from "./context";
import { isRequirementMet } from "./requirements";
import { BETA_TESTER_TASKS, getBetaProgress } from "./tasks";

const TOAST_MS = 3500;

/** The beta test from one unlock to the next lock: notices which tasks are done, and announces each. */
export function BetaTesterProvider({ children }: { children: ReactNode }) {
  const { lang } = useLanguage();
  const { entries, loading, error } = useEntries();
  const { isLoaded, unlockedAchievements, unlockAchievement } = useAchievements();
  const [program] = useState(createBetaProgram);
  const view = useStore(program.view);
  const { completedTasks, hasClaimedReward } = useStore(program.progress);
  const { current, show } = useMessageQueue<BetaPointNotification>(TOAST_MS);
  useEffect(() => program.open(), [program]);

  const announce = (ids: readonly string[]) => {
    for (const { id, points, title } of BETA_TESTER_TASKS) {
      if (ids.includes(id)) show({ id: crypto.randomUUID(), points, taskTitle: pick(lang, title) });
    }
  };
  const checkTaskCompletion = (silent = false) => {
    const facts = { entries, unlockedAchievements: unlockedAchievements.length };
    const done = BETA_TESTER_TASKS.filter(
      ({ id, requirement }) =>
        requirement && !completedTasks.includes(id) && isRequirementMet(requirement, facts),
    );
    const fresh = program.complete(done.map(({ id }) => id));
    if (fresh.length === 0) return;
    console.info("[Beta] New tasks completed:", fresh, "Silent:", silent);
    if (!silent) announce(fresh);
  };
  const latest = useLatest({ announce, checkTaskCompletion, unlockAchievement });

  // Before everything is read, all that was done long ago would look new a moment later.
  const isWatching = view.isBetaTester && !view.hasOptedOut && isLoaded && !loading && !error;
  const hasSynced = useRef(false);
  const { length: entryCount } = entries;
  const { length: achievementCount } = unlockedAchievements;
  useEffect(() => {
    if (!isWatching) return;
    latest.current.checkTaskCompletion(!hasSynced.current);
    hasSynced.current = true;
  }, [isWatching, entryCount, achievementCount, latest]);
  useEffect(
    () => (isWatching ? betaEvents.subscribe(() => latest.current.checkTaskCompletion()) : undefined),
    [isWatching, latest],
  );

  const value = useMemo(() => {
    const progress = getBetaProgress(completedTasks);
    return {
      ...view,
      completedTasks,
      hasClaimedReward,
      progress,
      isCompleted: progress.completed === progress.total,
      pointNotifications: current ? [current] : [],
      markTaskCompleted: (taskId: string) => latest.current.announce(program.complete([taskId])),
      checkTaskCompletion: (silent?: boolean) => latest.current.checkTaskCompletion(silent),
      unlockBetaAchievement: async () => {
        try {
          latest.current.unlockAchievement("beta_tester_special");
        } catch (failure) {
          console.error("Failed to unlock beta achievement:", failure);
        }
      },
      setShowBetaModal: program.setShowBetaModal,
      finalizeReward: program.finalizeReward,
      optOut: program.optOut,
      resetBetaState: program.resetBetaState,
    };
  }, [program, view, completedTasks, hasClaimedReward, current, latest]);
  return <BetaTesterContext value={value}>{children}</BetaTesterContext>;
}
