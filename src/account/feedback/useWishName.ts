import { useEffect, useState } from "react";
import { readBoardPlace } from "../boardAccount";
import { useUserSession } from "../session";

export interface WishName {
  name: string;
  /** The name is that of the leaderboard, not of the account. */
  isFromLeaderboard: boolean;
}

/** Under which name a wish appears; nothing for somebody whom the makers couldn't thank. */
export function useWishName(): WishName | undefined {
  const { isLoggedIn, user } = useUserSession();
  const [leaderboardName, setLeaderboardName] = useState("");
  const accountId = user?.id;
  useEffect(() => {
    let isLate = false;
    void readBoardPlace().then((place) => {
      if (!isLate) setLeaderboardName(place?.username ?? "");
    });
    return () => {
      isLate = true;
    };
  }, [accountId]);
  if (leaderboardName) return { name: leaderboardName, isFromLeaderboard: true };
  return isLoggedIn ? { name: user?.username ?? "", isFromLeaderboard: false } : undefined;
}
