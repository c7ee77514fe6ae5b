import { api } from "#/bridge/api";
import type { LeaderboardLocalData } from "#/bridge/contract/account";
import { errorName } from "#/lib/errorMessage";
import { type BackendAnswer, type BackendRequest, requestBackend } from "#/platform/backend";
import { readUserSession } from "./session";

/** The place on the boards by whose name the public knows somebody. Its id outlives it, for the season alone. */
export async function readBoardPlace(): Promise<LeaderboardLocalData | undefined> {
  try {
    const place = await api().leaderboard?.getLocalData?.();
    return place?.username ? place : undefined;
  } catch (error) {
    console.error("Failed to get leaderboard data:", errorName(error));
    return undefined;
  }
}

/** Asks on behalf of whoever is signed in when the request goes out. */
export async function askWithPageSession<T>(
  method: "GET" | "POST" | "PUT" | "DELETE",
  path: string,
  { fromDevice = false, ...request }: BackendRequest & { fromDevice?: boolean } = {},
): Promise<BackendAnswer<T>> {
  const headers: Record<string, string> = {};
  if (fromDevice) headers["X-Device-Hash"] = await api().leaderboard.getDeviceHash();
  const token = readUserSession()?.token;
  return requestBackend<T>(method, path, {
    headers,
    ...(token ? { token } : {}),
    ...request,
  });
}

export interface BoardLinkAnswer {
  success?: boolean;
  error?: string;
  message?: string;
  suggestions?: string[];
  taken_username?: string;
}

interface BoardEntry {
  leaderboard_username: string | undefined;
  country: string;
  xp: number;
  achievement_points: number;
  /** Takes over what this device has registered before. */
  claim_existing_id?: string;
}

/** Puts the signed-in account on the public board. */
export const linkToBoard = (entry: BoardEntry): Promise<BackendAnswer<BoardLinkAnswer>> =>
  askWithPageSession("POST", "/account/link-leaderboard", { fromDevice: true, body: entry });

/** Takes the signed-in account off the board. Its place may stay, without an owner. */
export const unlinkFromBoard = (keepsEntry: boolean): Promise<BackendAnswer<BoardLinkAnswer>> =>
  askWithPageSession("DELETE", "/account/unlink-leaderboard", {
    body: { keep_leaderboard_entry: keepsEntry },
  });
