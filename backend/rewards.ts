import { findAchievement } from "../src/achievements/catalogue/catalogue";
import { accountOf } from "./accounts";
import { RefusedRequest, type Route, textField } from "./route";

/** What an account has unlocked, been paid, and has left to spend. */
interface Purse {
  achievements: string[];
  paid: string[];
  quillets: number;
}

declare module "./data" {
  interface BackendTables {
    /** By the account's id. */
    purses?: Record<string, Purse>;
  }
}

const QUILLETS = { common: 5, rare: 10, epic: 25, legendary: 50 };

function worth(achievementId: string): number {
  const achievement = findAchievement(achievementId);
  return achievement?.points ? QUILLETS[achievement.rarity] : 0;
}

/** Hands a route the purse of the signed-in account. What it answers is true once it is on the disk. */
const withPurse =
  (route: (purse: Purse, body: Record<string, unknown>) => Record<string, unknown>): Route =>
  async ({ data, token, body }) => {
    const { id } = accountOf(data, token);
    const purse = data.tables.purses?.[id] ?? { achievements: [], paid: [], quillets: 0 };
    const answer = route(purse, body);
    data.tables.purses = { ...data.tables.purses, [id]: purse };
    await data.save();
    return { body: answer };
  };

function idsField(body: Record<string, unknown>, name: string): string[] {
  const ids = body[name];
  if (!Array.isArray(ids)) throw new RefusedRequest(400, `Invalid ${name}`);
  return [...new Set(ids.filter((id) => typeof id === "string"))];
}

function register(purse: Purse, ids: string[]) {
  const known = ids.filter(findAchievement);
  const registered = known.filter((id) => !purse.achievements.includes(id));
  purse.achievements.push(...registered);
  return { registered, alreadyUnlocked: known.filter((id) => !registered.includes(id)) };
}

/** Pays what is registered and hasn't been paid before. */
function pay(purse: Purse, ids: string[]) {
  const verified = ids.filter((id) => purse.achievements.includes(id) && worth(id) > 0);
  const claimed = verified.filter((id) => !purse.paid.includes(id));
  const earned = claimed.reduce((total, id) => total + worth(id), 0);
  purse.paid.push(...claimed);
  purse.quillets += earned;
  return { claimed, earned, alreadyClaimed: verified.filter((id) => !claimed.includes(id)) };
}

export const REWARD_ROUTES: Record<string, Route> = {
  "POST /achievements/unlock": withPurse((purse, body) => {
    const { registered } = register(purse, [textField(body, "achievementId")]);
    return { success: true, alreadyUnlocked: registered.length === 0 };
  }),
  "POST /achievements/unlock-batch": withPurse((purse, body) => ({
    success: true,
    ...register(purse, idsField(body, "achievementIds")),
  })),

  "POST /shop/claim-reward": withPurse((purse, body) => {
    const { claimed, earned, alreadyClaimed } =
      body.rewardType === "achievement"
        ? pay(purse, [textField(body, "rewardId")])
        : { claimed: [], earned: 0, alreadyClaimed: [] };
    if (claimed.length > 0) return { success: true, amountEarned: earned, newBalance: purse.quillets };
    return { success: false, error: alreadyClaimed.length > 0 ? "already_claimed" : "reward_not_found" };
  }),
  "POST /shop/claim-rewards-batch": withPurse((purse, body) => {
    const ids = idsField(body, "rewardIds");
    const { claimed, earned, alreadyClaimed } = pay(purse, ids);
    return {
      success: true,
      totalEarned: earned,
      newBalance: purse.quillets,
      claimed,
      alreadyClaimed,
      notVerified: ids.filter((id) => !purse.achievements.includes(id)),
    };
  }),

  // Nobody takes part while there is no season.
  "POST /seasons/add-xp": () => ({ body: { success: false, noParticipation: true } }),
};
