import { unlinkFromBoard } from "#/account/boardAccount";
import { readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { answerWithin } from "#/lib/answerWithin";
import { errorName } from "#/lib/errorMessage";
import { ANSWER_WITHIN_MS } from "#/platform/backend";
import { keepSeasonIdentity } from "../seasonIdentity";

/** What the boards rank by. */
export interface BoardPoints {
  xp: number;
  achievement_points: number;
}

/** Whether this device, or the account, stands on the boards. Without an answer the device's own record says it. */
export async function isOnBoard(): Promise<boolean> {
  const accountId = readUserSession()?.user?.id;
  const { leaderboard } = api();
  try {
    const { registered, error } = await answerWithin(
      ANSWER_WITHIN_MS,
      leaderboard.checkRegistration(accountId === undefined ? undefined : String(accountId)),
    );
    if (registered || error === undefined) return registered === true;
  } catch (error) {
    console.error("Failed to check leaderboard registration:", errorName(error));
    // Only a place that was found needs room on the device.
    if (errorName(error) === "QuotaExceededError") return true;
  }
  const own = await leaderboard.getLocalData?.().catch(() => undefined);
  // The id outlives the place, for the season.
  return Boolean(own?.username);
}

async function sessionToken(): Promise<string | undefined> {
  try {
    return (await api().userAccount.getLocalSession())?.token;
  } catch {
    return undefined;
  }
}

/** Reports what somebody has reached. */
export async function reportPoints(points: BoardPoints): Promise<void> {
  const { leaderboard } = api();
  const authToken = await sessionToken();
  const answer = await answerWithin(
    ANSWER_WITHIN_MS,
    leaderboard.sync({ ...points, ...(authToken ? { authToken } : {}) }),
  );
  // Somebody who is signed in may have joined without the account: then the place is the device's.
  if (authToken && answer?.success === false && answer.error === "Not registered")
    await answerWithin(ANSWER_WITHIN_MS, leaderboard.sync(points));
}

/** Takes the own place off the boards; answers whether it is gone. The season goes on without it. */
export async function leaveBoard(): Promise<boolean> {
  await keepSeasonIdentity();
  const answer = await answerWithin(ANSWER_WITHIN_MS, api().leaderboard.deleteAccount());
  if (answer?.success) return true;
  // A place that the account took on another device only the account can give up.
  if (readUserSession() && (await unlinkFromBoard(false)).body?.success === true) {
    await isOnBoard();
    return true;
  }
  // Only the first answer may have got lost, or another window was here before.
  return !(await isOnBoard());
}
