import { type ReactNode, useMemo, useState } from "react";
import { AchievementToastContext } from "./context";

export function AchievementToastProvider({ children }: { children: ReactNode }) {
  const [isToastVisible, setToastVisible] = useState(false);
  const value = useMemo(() => ({ isToastVisible, setToastVisible }), [isToastVisible]);
  return <AchievementToastContext value={value}>{children}</AchievementToastContext>;
}
