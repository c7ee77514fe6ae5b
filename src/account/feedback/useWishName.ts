import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import type { LeaderboardLocalData } from "#/bridge/contract/account";
import { errorName } from "#/lib/errorMessage";
import { useUserSession } from "../session";

export async function readLeaderboardEntry(): Promise<LeaderboardLocalData | undefined> {
  try {
    return await api().leaderboard?.getLocalData?.();
  } catch (error) {
    console.error("[Feedback] Failed to get leaderboard data:", errorName(error));
    return undefined;
  }
}

export interface WishName {
  name: string;
  /** The name is that of the leaderboard, not of the account. */
  isFromLeaderboard: boolean;
}

/** Under which name a wish appears; nothing for somebody whom the makers couldn't thank. */
export function useWishName(): WishName | undefined {
  const { isLoggedIn, user } = useUserSession();
  const [leaderboardName, setLeaderboardName] = useState("");
  useEffect(() => {
    void readLeaderboardEntry().then((entry) => setLeaderboardName(entry?.username ?? ""));
  }, []);
  if (leaderboardName) return { name: leaderboardName, isFromLeaderboard: true };
  return isLoggedIn ? { name: user?.username ?? "", isFromLeaderboard: false } : undefined;
}
