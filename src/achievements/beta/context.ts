import { createRequiredContext } from "#/lib/createRequiredContext";

export interface BetaProgress {
  completed: number;
  total: number;
  percentage: number;
  pointsEarned: number;
  totalPoints: number;
}

export interface BetaPointNotification {
  id: string;
  points: number;
  taskTitle: string;
}

export interface BetaTesterValue {
  isBetaTester: boolean;
  completedTasks: string[];
  isCompleted: boolean;
  progress: BetaProgress;
  markTaskCompleted: (taskId: string) => void;
  hasClaimedReward: boolean;
  showBetaModal: boolean;
  setShowBetaModal: (open: boolean) => void;
  isFirstTimeModal: boolean;
  checkTaskCompletion: (silent?: boolean) => void;
  pointNotifications: BetaPointNotification[];
  removeNotification: (id: string) => void;
  unlockBetaAchievement: () => Promise<void>;
  finalizeReward: () => void;
  hasOptedOut: boolean;
  optOut: () => void;
  resetBetaState: () => void;
}

export const [BetaTesterContext, useBetaTester] = createRequiredContext<BetaTesterValue>(
  "useBetaTester must be used within BetaTesterProvider",
);
