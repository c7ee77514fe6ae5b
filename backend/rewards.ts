import { findAchievement } from "../src/achievements/catalogue/catalogue";
import { localDayKey } from "../src/lib/dates";
import { accountOf } from "./accounts";
import { type Purse, purseOf, withPurse } from "./purse";
import { RefusedRequest, type Route, textField } from "./route";

const QUILLETS = { common: 5, rare: 10, epic: 25, legendary: 50 };

function worth(achievementId: string): number {
  const achievement = findAchievement(achievementId);
  return achievement?.points ? QUILLETS[achievement.rarity] : 0;
}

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

/** For writing, once a day each. */
const FOR_WRITING: Record<string, number> = { daily_entry: 5, quillaby_entry: 5 };

function payForWriting(purse: Purse, id: string) {
  if (!Object.hasOwn(FOR_WRITING, id)) return { success: false, error: "reward_not_found" };
  const today = localDayKey(new Date());
  if (purse.written?.[id] === today) return { success: false, error: "already_claimed" };
  const amountEarned = FOR_WRITING[id]!;
  purse.written = { ...purse.written, [id]: today };
  purse.quillets += amountEarned;
  return { success: true, amountEarned, newBalance: purse.quillets };
}

function payForAchievement(purse: Purse, id: string) {
  const { claimed, earned, alreadyClaimed } = pay(purse, [id]);
  if (claimed.length > 0) return { success: true, amountEarned: earned, newBalance: purse.quillets };
  return { success: false, error: alreadyClaimed.length > 0 ? "already_claimed" : "reward_not_found" };
}

export const REWARD_ROUTES: Record<string, Route> = {
  "POST /achievements/unlock": withPurse((purse, { body }) => {
    const { registered } = register(purse, [textField(body, "achievementId")]);
    return { success: true, alreadyUnlocked: registered.length === 0 };
  }),
  "POST /achievements/unlock-batch": withPurse((purse, { body }) => ({
    success: true,
    ...register(purse, idsField(body, "achievementIds")),
  })),

  "POST /shop/claim-reward": withPurse((purse, { body }) => {
    const id = textField(body, "rewardId");
    if (body.rewardType === "achievement") return payForAchievement(purse, id);
    if (body.rewardType === "entry") return payForWriting(purse, id);
    return { success: false, error: "reward_not_found" };
  }),
  "POST /shop/claim-rewards-batch": withPurse((purse, { body }) => {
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
  "GET /shop/balance": ({ data, token }) => ({
    body: { success: true, balance: purseOf(data, accountOf(data, token).id).quillets },
  }),
};
