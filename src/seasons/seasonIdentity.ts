import { readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { readStoredText, writeStoredText } from "#/lib/storage";

const orNothing = async <T>(find: () => T | Promise<T>): Promise<T | undefined> => {
  try {
    return await find();
  } catch {
    return undefined;
  }
};

const rankedUser = () => orNothing(async () => (await api().leaderboard?.getLocalData?.())?.userId);

/** Under whom season points are booked: the device's season identity, its leaderboard user, else the account. */
export async function getSeasonIdentity(): Promise<string | null> {
  const stored = await orNothing(() => readStoredText("qb_season_identity"));
  if (stored) return stored;
  const ranked = await rankedUser();
  if (ranked) return String(ranked);
  const id = await orNothing(() => readUserSession()?.user?.id);
  return id ? String(id) : null;
}

/**
 * Who has no other identity than the place on the boards keeps it when that place goes or another one comes.
 * Answers whether it had to be written down; throws when a full device can't.
 */
export async function keepSeasonIdentity(): Promise<boolean> {
  const ranked = await rankedUser();
  if (!ranked || readStoredText("qb_season_identity")) return false;
  writeStoredText("qb_season_identity", String(ranked));
  return true;
}
