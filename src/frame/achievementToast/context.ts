import { createContext, useContext } from "react";

export interface AchievementToastValue {
  /** An achievement's toast is waiting or on screen. */
  isToastVisible: boolean;
  setToastVisible: (visible: boolean) => void;
}

export const AchievementToastContext = createContext<AchievementToastValue | null>(null);

export function useAchievementToast(): AchievementToastValue {
  const value = useContext(AchievementToastContext);
  if (!value) throw new Error("useAchievementToast must be used within AchievementToastProvider");
  return value;
}
