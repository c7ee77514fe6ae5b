import { readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { readStoredText } from "#/lib/storage";

const orNothing = async <T>(find: () => T | Promise<T>): Promise<T | undefined> => {
  try {
    return await find();
  } catch {
    return undefined;
  }
};

/** Under whom season points are booked: the device's season identity, its leaderboard user, else the account. */
export async function getSeasonIdentity(): Promise<string | null> {
  const stored = await orNothing(() => readStoredText("qb_season_identity"));
  if (stored) return stored;
  const ranked = await orNothing(async () => (await api().leaderboard?.getLocalData?.())?.userId);
  if (ranked) return String(ranked);
  const id = await orNothing(() => readUserSession()?.user?.id);
  return id ? String(id) : null;
}
