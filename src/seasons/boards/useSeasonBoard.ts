import { useCallback, useRef, useState } from "react";
import { errorName } from "#/lib/errorMessage";
import { plainRecord, plainRecords } from "#/lib/plainRecord";
import { requestBackend } from "#/platform/backend";
import type { SeasonRecord } from "../context";
import { getSeasonIdentity } from "../seasonIdentity";

export interface SeasonLeaderboardEntry {
  rank: number;
  /** Only the asker's own row tells it. */
  user_id?: string;
  username?: string;
  country?: string;
  xp: number;
}

interface SeasonBoard {
  identity: string | null;
  /** Nothing runs: null. Nobody has answered yet: undefined. */
  season: SeasonRecord | null | undefined;
  entries: readonly SeasonLeaderboardEntry[];
  me: { rank: number; xp: number } | null;
}

interface SeasonBoardAnswer {
  success?: boolean;
  season?: SeasonRecord | null;
  entries?: unknown;
  me?: unknown;
}

/** The list of the running season; it comes when it is first looked at. */
export function useSeasonBoard() {
  const [board, setBoard] = useState<SeasonBoard>({
    identity: null,
    season: undefined,
    entries: [],
    me: null,
  });
  const [isLoading, setLoading] = useState(false);
  const isAsked = useRef(false);

  const load = useCallback(async () => {
    isAsked.current = true;
    setLoading(true);
    try {
      const identity = await getSeasonIdentity();
      const asker = identity ? `&user_id=${encodeURIComponent(identity)}` : "";
      const { body } = await requestBackend<SeasonBoardAnswer>(
        "GET",
        `/seasons/leaderboard?limit=100${asker}`,
      );
      if (body?.success) {
        const [me = null] = plainRecords<NonNullable<SeasonBoard["me"]>>([body.me], "rank", "xp");
        const season = body.season ? (plainRecord(body.season) as SeasonRecord) : null;
        const entries = plainRecords<SeasonLeaderboardEntry>(body.entries, "rank", "xp");
        setBoard({ identity, season, entries, me });
      }
    } catch (error) {
      console.error("Failed to load season leaderboard:", errorName(error));
    }
    setLoading(false);
  }, []);

  const loadOnce = useCallback(() => {
    if (!isAsked.current) void load();
  }, [load]);

  return { ...board, isLoading, load, loadOnce };
}
