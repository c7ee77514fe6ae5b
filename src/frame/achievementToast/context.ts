import { createRequiredContext } from "#/lib/createRequiredContext";

export interface AchievementToastValue {
  /** An achievement's toast is waiting or on screen. */
  isToastVisible: boolean;
  setToastVisible: (visible: boolean) => void;
}

export const [AchievementToastContext, useAchievementToast] = createRequiredContext<AchievementToastValue>(
  "useAchievementToast must be used within AchievementToastProvider",
);
