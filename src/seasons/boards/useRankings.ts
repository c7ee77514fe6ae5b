import { useCallback, useEffect, useRef, useState } from "react";
import { isUnderMaintenance } from "#/account/maintenance/isUnderMaintenance";
import { api } from "#/bridge/api";
import { answerWithin } from "#/lib/answerWithin";
import { errorName } from "#/lib/errorMessage";
import { plainRecords } from "#/lib/plainRecord";
import { useLatest } from "#/lib/useLatest";
import { ANSWER_WITHIN_MS } from "#/platform/backend";
import { type BoardPoints, reportPoints } from "./ownPlace";

/** One row of the global or a national list. */
export interface LeaderboardEntry {
  rank: number;
  username: string;
  country?: string;
  xp: number;
  achievement_points: number;
  total_score: number;
}

interface Place {
  rank: number;
  total?: number;
}

/** The own standing. The flat fields are an older form of `ranks`. */
export interface LeaderboardRanks {
  user?: {
    username: string;
    country?: string;
    banned?: boolean;
    ban_reason?: string;
    total_score: number;
  };
  ranks?: { global?: Place; country?: Place };
  global_rank?: number;
  total_global?: number;
  country_rank?: number;
  total_country?: number;
}

/** Where somebody stands on one of the two lists; nothing without a place there. */
export function placeOn(
  list: "global" | "country",
  standing: LeaderboardRanks | null,
): Required<Place> | undefined {
  const flat = standing?.[`${list}_rank`];
  const place =
    standing?.ranks?.[list] ?? (flat ? { rank: flat, total: standing?.[`total_${list}`] } : undefined);
  return place?.rank ? { rank: place.rank, total: place.total ?? 0 } : undefined;
}

interface Rankings {
  isLoading: boolean;
  isMaintained: boolean;
  standing: LeaderboardRanks | null;
  countryCode: string;
  global: readonly LeaderboardEntry[];
  country: readonly LeaderboardEntry[];
}

const HOME_COUNTRY = "DE";
const LIMIT = 100;

const rowsOf = (answer: { entries?: unknown } | undefined) =>
  plainRecords<LeaderboardEntry>(
    answer?.entries,
    "rank",
    "username",
    "xp",
    "achievement_points",
    "total_score",
  );

/** Nothing without a place, or when the answer lacks what the view draws of it. */
function readStanding(answer: unknown): LeaderboardRanks | null {
  const standing = answer as LeaderboardRanks | null;
  type User = NonNullable<LeaderboardRanks["user"]>;
  const [user] = plainRecords<User>([standing?.user], "username", "total_score");
  return user ? { ...standing, user } : null;
}

/** Without an answer the bridge gives an empty list: what was there stays. */
const orBefore = <T>(rows: readonly T[], before: readonly T[]) => (rows.length > 0 ? rows : before);

/** The global and the national list with the own place. `points` is nothing until they have really been read. */
export function useRankings(points: BoardPoints | undefined) {
  const [rankings, setRankings] = useState<Rankings>({
    isLoading: true,
    isMaintained: false,
    standing: null,
    countryCode: HOME_COUNTRY,
    global: [],
    country: [],
  });
  const latestPoints = useLatest(points);
  const begun = useRef(0);
  const shown = useRef(0);

  const load = useCallback(async () => {
    const mine = ++begun.current;
    const change = (patch: (before: Rankings) => Partial<Rankings>) => {
      // A slow answer never replaces a newer one.
      if (mine < shown.current) return;
      shown.current = mine;
      setRankings((before) => ({ ...before, ...patch(before) }));
    };
    const ask = <T>(answer: Promise<T>) => answerWithin(ANSWER_WITHIN_MS, answer);

    // On a dead line each of these waits for itself: the page is shown before all have given up.
    const showing = setTimeout(() => change(() => ({ isLoading: false })), ANSWER_WITHIN_MS);

    const isMaintained = await isUnderMaintenance();
    if (isMaintained !== undefined) change(() => ({ isMaintained }));
    try {
      const { xp = 0, achievement_points = 0 } = latestPoints.current ?? {};
      if (xp > 0 || achievement_points > 0) await reportPoints({ xp, achievement_points });
    } catch (error) {
      console.error("Failed to report the points:", errorName(error));
    }
    try {
      const { leaderboard } = api();
      const standing = readStanding(await ask(leaderboard.getRanks()));
      const countryCode = standing?.user?.country;
      change((before) => ({
        standing: standing ?? before.standing,
        ...(countryCode && countryCode !== before.countryCode ? { countryCode, country: [] } : {}),
      }));
      const [global, country] = await Promise.all([
        ask(leaderboard.getGlobal(LIMIT)),
        ask(leaderboard.getCountry(countryCode || HOME_COUNTRY, LIMIT)),
      ]);
      change((before) => ({
        global: orBefore(rowsOf(global), before.global),
        country: orBefore(rowsOf(country), before.country),
      }));
    } catch (error) {
      console.error("Failed to load leaderboard:", errorName(error));
    }
    clearTimeout(showing);
    change(() => ({ isLoading: false }));
  }, [latestPoints]);

  // Points that arrive or grow later are reported then; the lists don't wait for them.
  const areRead = points !== undefined;
  useEffect(() => void load(), [load, areRead, points?.achievement_points]);

  return { ...rankings, load };
}
