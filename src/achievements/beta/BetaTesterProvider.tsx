import type { ReactNode } from "react";
import { BetaTesterContext, type BetaTesterValue } from "./context";

const QUIET: BetaTesterValue = {
  isBetaTester: false,
  completedTasks: [],
  isCompleted: false,
  progress: { completed: 0, total: 30, percentage: 0, pointsEarned: 0, totalPoints: 42 },
  markTaskCompleted: () => undefined,
  hasClaimedReward: false,
  showBetaModal: false,
  setShowBetaModal: () => undefined,
  isFirstTimeModal: false,
  checkTaskCompletion: () => undefined,
  pointNotifications: [],
  removeNotification: () => undefined,
  unlockBetaAchievement: async () => undefined,
  finalizeReward: () => undefined,
  hasOptedOut: false,
  optOut: () => undefined,
  resetBetaState: () => undefined,
};

export function BetaTesterProvider({ children }: { children: ReactNode }) {
  return <BetaTesterContext value={QUIET}>{children}</BetaTesterContext>;
}
