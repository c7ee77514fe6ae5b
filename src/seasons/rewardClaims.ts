import { readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { sendWindowEvent } from "#/lib/events";
import { inTurnAcrossWindows } from "#/lib/queue";
import { noteText, readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";
import type { ClaimRefusal, SeasonReward } from "./context";

/**
 * A claimed reward arrives. Every claim has an id that stays on the device until the reward is booked here;
 * the service answers a claim that it knows as it did the first time, and pays it once.
 */
const KEY = "quillaby_season_claims";
const ANSWER_WITHIN_MS = 20_000;

export interface ClaimedTier {
  user_id: string;
  season_id: string | number;
  tier_number: number;
}

interface Claim extends ClaimedTier {
  claim_id: string;
}

const isSame = (a: ClaimedTier, b: ClaimedTier) =>
  a.user_id === b.user_id && a.season_id === b.season_id && a.tier_number === b.tier_number;

function readClaims(): Claim[] {
  const stored = readStoredJson<unknown>(KEY, []);
  return Array.isArray(stored) ? (stored as (Claim | null)[]).filter((claim) => claim !== null) : [];
}

function forget(claim: Claim): void {
  const left = readClaims().filter(({ claim_id }) => claim_id !== claim.claim_id);
  // Even a full device can remove something.
  if (left.length === 0) removeStored(KEY);
  else noteText(KEY, JSON.stringify(left));
}

interface ClaimAnswer extends Partial<ClaimRefusal> {
  success?: boolean;
  reward?: SeasonReward;
}

/** Throws when the device couldn't take the reward: its claim is then sent again. */
async function book(reward: SeasonReward, { season_id, tier_number }: Claim): Promise<void> {
  if (reward.type === "xp" && reward.xp) await api().level?.addXP?.(reward.xp, 0);
  if (reward.type === "avatar" && reward.avatar_id) {
    const item_type = reward.avatar_type || "accessory";
    const reason = `Season ${season_id} Tier ${tier_number} reward`;
    await api().avatar?.grantItems?.([{ item_type, item_id: reward.avatar_id, reason }]);
  }
  if (reward.type === "quillets" && reward.credited === true) sendWindowEvent("quillets-balance-update");
}

async function send(claim: Claim): Promise<SeasonReward | ClaimRefusal> {
  const { status, body } = await requestBackend<ClaimAnswer>("POST", "/seasons/claim-reward", {
    body: { ...claim, user_account_id: readUserSession()?.user?.id ?? null },
    signal: AbortSignal.timeout(ANSWER_WITHIN_MS),
  });
  if (!body || status >= 500) throw new Error(`Status ${status}`);
  if (!body.success || !body.reward) {
    forget(claim);
    const { error = "unknown", reward_type, reward_amount } = body;
    return { error, ...(reward_type ? { reward_type } : {}), ...(reward_amount ? { reward_amount } : {}) };
  }
  await book(body.reward, claim);
  forget(claim);
  return body.reward;
}

/** One claim at a time in all windows of the journal: none books what another is booking. */
const inTurn = <T>(task: () => Promise<T>) => inTurnAcrossWindows("season-claims", task);

/** Throws when no answer came, and when the device is too full to keep the claim: then nothing is claimed. */
export const claimTier = (tier: ClaimedTier): Promise<SeasonReward | ClaimRefusal> =>
  inTurn(async () => {
    const known = readClaims().find((claim) => isSame(claim, tier));
    const claim = known ?? { ...tier, claim_id: crypto.randomUUID() };
    if (!known) writeStoredJson(KEY, [...readClaims(), claim]);
    return send(claim);
  });

/** Sends what got no answer once more; `onPaid` hears of each that is paid now. */
export async function repeatClaims(onPaid: (tier: ClaimedTier) => void): Promise<void> {
  if (readClaims().length === 0) return;
  await inTurn(async () => {
    for (const claim of readClaims()) {
      try {
        const answer = await send(claim);
        if ("error" in answer) continue;
        if (answer.type === "xp") sendWindowEvent("level-xp-external-update");
        onPaid(claim);
      } catch (error) {
        console.error("[Season] Failed to claim reward:", errorName(error));
        return;
      }
    }
  });
}
