import { readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { createClaims } from "#/lib/claims";
import { sendWindowEvent } from "#/lib/events";
import { requestBackend } from "#/platform/backend";
import type { ClaimRefusal, SeasonReward } from "./context";

export interface ClaimedTier {
  user_id: string;
  season_id: string | number;
  tier_number: number;
}

interface Claim extends ClaimedTier {
  claim_id: string;
}

const claims = createClaims<Claim>("quillaby_season_claims", ({ claim_id }) => typeof claim_id === "string");

interface ClaimAnswer extends Partial<ClaimRefusal> {
  success?: boolean;
  reward?: SeasonReward;
}

async function book(reward: SeasonReward, { season_id, tier_number }: Claim): Promise<void> {
  if (reward.type === "xp" && reward.xp) await api().level?.addXP?.(reward.xp, 0);
  if (reward.type === "avatar" && reward.avatar_id) {
    const item_type = reward.avatar_type || "accessory";
    const reason = `Season ${season_id} Tier ${tier_number} reward`;
    await api().avatar?.grantItems?.([{ item_type, item_id: reward.avatar_id, reason }]);
  }
  if (reward.type === "quillets" && reward.credited === true) sendWindowEvent("quillets-balance-update");
}

async function settle(claim: Claim): Promise<SeasonReward | ClaimRefusal> {
  const { status, body } = await requestBackend<ClaimAnswer>("POST", "/seasons/claim-reward", {
    body: { ...claim, user_account_id: readUserSession()?.user?.id ?? null },
  });
  if (!body || status >= 500) throw new Error(`Status ${status}`);
  if (!body.success || !body.reward) {
    const { error = "unknown", reward_type, reward_amount } = body;
    return { error, ...(reward_type ? { reward_type } : {}), ...(reward_amount ? { reward_amount } : {}) };
  }
  await book(body.reward, claim);
  return body.reward;
}

/** Throws when no answer came, and when the device is too full to keep the claim: then nothing is claimed. */
export const claimTier = (tier: ClaimedTier): Promise<SeasonReward | ClaimRefusal> =>
  claims.claim(
    ({ user_id, season_id, tier_number }) =>
      user_id === tier.user_id && season_id === tier.season_id && tier_number === tier.tier_number,
    () => ({ ...tier, claim_id: crypto.randomUUID() }),
    settle,
  );

/** Sends what got no answer once more; answers the tiers that are paid now. */
export async function repeatClaims(): Promise<ClaimedTier[]> {
  const paid = (await claims.repeat(settle)).filter(({ answer }) => !("error" in answer));
  if (paid.some(({ answer }) => "type" in answer && answer.type === "xp"))
    sendWindowEvent("level-xp-external-update");
  return paid.map(({ claim }) => claim);
}
