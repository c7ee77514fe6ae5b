import { createContext, useContext } from "react";
import type { BetaProgress } from "./tasks";

export interface BetaPointNotification {
  id: string;
  points: number;
  taskTitle: string;
}

export interface BetaTesterValue {
  isBetaTester: boolean;
  completedTasks: readonly string[];
  isCompleted: boolean;
  progress: BetaProgress;
  markTaskCompleted: (taskId: string) => void;
  hasClaimedReward: boolean;
  showBetaModal: boolean;
  setShowBetaModal: (open: boolean) => void;
  /** The dialog hasn't been closed yet. */
  isFirstTimeModal: boolean;
  /** Looks which tasks are done by now; silently, without their toasts. */
  checkTaskCompletion: (silent?: boolean) => void;
  /** What is announced just now: one or none. */
  pointNotifications: readonly BetaPointNotification[];
  unlockBetaAchievement: () => Promise<void>;
  finalizeReward: () => void;
  hasOptedOut: boolean;
  optOut: () => void;
  resetBetaState: () => void;
}

const nothing = () => undefined;

/** Outside the open journal nobody tests. */
export const BetaTesterContext = createContext<BetaTesterValue>({
  isBetaTester: false,
  completedTasks: [],
  isCompleted: false,
  progress: { completed: 0, total: 0, percentage: 0, pointsEarned: 0, totalPoints: 0 },
  markTaskCompleted: nothing,
  hasClaimedReward: false,
  showBetaModal: false,
  setShowBetaModal: nothing,
  isFirstTimeModal: false,
  checkTaskCompletion: nothing,
  pointNotifications: [],
  unlockBetaAchievement: async () => undefined,
  finalizeReward: nothing,
  hasOptedOut: false,
  optOut: nothing,
  resetBetaState: nothing,
});

export const useBetaTester = (): BetaTesterValue => useContext(BetaTesterContext);
