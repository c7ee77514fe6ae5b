import { type ReactNode, useEffect, useMemo, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useStore } from "#/lib/store";
import { SeasonContext } from "./context";
import { podiumAchievement, readSeasonPodiums } from "./podiums";
import { createSeasons } from "./seasons";

export function SeasonProvider({ children }: { children: ReactNode }) {
  const [seasons] = useState(createSeasons);
  const state = useStore(seasons.state);
  useEffect(() => seasons.open(), [seasons]);
  useEffect(() => {
    const look = () => {
      if (!document.hidden) void seasons.lookAgain();
    };
    document.addEventListener("visibilitychange", look);
    window.addEventListener("online", look);
    return () => {
      document.removeEventListener("visibilitychange", look);
      window.removeEventListener("online", look);
    };
  }, [seasons]);

  // The places are fetched at the start, when the journal is still locked.
  const { unlockAchievement } = useAchievements();
  useEffect(() => {
    for (const podium of readSeasonPodiums()) {
      const achievement = podiumAchievement(podium);
      if (achievement) unlockAchievement(achievement);
    }
  }, [unlockAchievement]);

  const value = useMemo(() => ({ ...state, ...seasons.operations }), [state, seasons]);
  return <SeasonContext value={value}>{children}</SeasonContext>;
}
