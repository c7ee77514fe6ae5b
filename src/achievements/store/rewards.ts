import { endSession, readUserSession } from "#/account/session";
import { sendWindowEvent, type WindowEvents } from "#/lib/events";
import { readFlag, setFlag, writeStoredJson } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";

type PendingQuilletReward = WindowEvents["quillets:earned"];

/** The home page shows what came in while it wasn't there. */
const PENDING_KEY = "quillaby_pending_quillets";

/** Set once everything that the account has unlocked was claimed in this session. */
const claimedKey = (token: string) => `quillaby_retro_rewards_checked_${token.slice(0, 20)}` as const;

/** Thrown when the service refuses the session. */
class SessionEnded extends Error {}

/** Throws when the service gave no answer that can be used. */
async function ask<T>(token: string, path: string, body: Record<string, unknown>): Promise<T> {
  const answer = await requestBackend<T>("POST", path, { body, token });
  if (answer.status === 401) {
    void endSession(token);
    throw new SessionEnded("Session expired (status 401)");
  }
  if (answer.status >= 500 || !answer.body) throw new Error(`${path} answered with status ${answer.status}`);
  return answer.body;
}

function announce(reward: PendingQuilletReward, delayMs: number): void {
  writeStoredJson(PENDING_KEY, reward);
  setTimeout(() => sendWindowEvent("quillets:earned", reward), delayMs);
}

interface ClaimAnswer {
  success?: boolean;
  amountEarned?: number;
  newBalance?: number;
  error?: string;
}

interface BatchAnswer {
  success?: boolean;
  totalEarned?: number;
  newBalance?: number;
  claimed?: string[];
  alreadyClaimed?: string[];
  notVerified?: string[];
}

function reportBatch({ success, totalEarned = 0, newBalance, ...lists }: BatchAnswer): void {
  if (!success || totalEarned <= 0) {
    console.info("📋 No new achievement rewards to claim");
    return;
  }
  const { claimed = [], alreadyClaimed = [], notVerified = [] } = lists;
  console.info(
    `✅ Claimed ${claimed.length} retroactive achievement rewards, total: +${totalEarned} Quillets`,
  );
  console.info(`   Already claimed: ${alreadyClaimed.length} achievements`);
  if (notVerified.length > 0) {
    console.warn(`   Not verified server-side: ${notVerified.length} achievements`);
  }
  announce({ amount: totalEarned, ...balance(newBalance), source: "retroactive" }, 1000);
}

const balance = (newBalance: number | undefined) => (newBalance === undefined ? {} : { newBalance });

/** Tells the signed-in account of unlocks and collects what it pays for them. Nothing waits for it. */
export function createRewards() {
  let isClaimingAll = false;
  let failures = 0;

  async function claim(achievementId: string): Promise<void> {
    const token = readUserSession()?.token;
    if (!token) return;
    try {
      const registered = await ask(token, "/achievements/unlock", { achievementId });
      console.info(`📝 Achievement ${achievementId} registered server-side:`, registered);
      const body = { rewardType: "achievement", rewardId: achievementId };
      const answer = await ask<ClaimAnswer>(token, "/shop/claim-reward", body);
      const { success, amountEarned = 0, newBalance, error } = answer;
      if (success && amountEarned > 0) {
        console.info(`🏆 Achievement ${achievementId} reward claimed: +${amountEarned} Quillets`);
        announce({ amount: amountEarned, ...balance(newBalance), source: "achievement", achievementId }, 500);
      } else if (error === "already_claimed") {
        console.info(`ℹ️ Achievement ${achievementId} reward already claimed`);
      } else if (error === "reward_not_found") {
        console.warn(`⚠️ No reward configured for achievement ${achievementId}`);
      }
    } catch (error) {
      console.error("Achievement unlock/reward error:", error);
      if (error instanceof SessionEnded) return;
      // It is claimed with all the others once the service answers again.
      failures++;
      setFlag(claimedKey(token), false);
    }
  }

  async function claimAll(achievementIds: string[]): Promise<void> {
    const token = readUserSession()?.token;
    if (!token || achievementIds.length === 0 || isClaimingAll || readFlag(claimedKey(token))) return;
    isClaimingAll = true;
    const failuresBefore = failures;
    try {
      console.info("🔄 Checking retroactive achievement rewards for", achievementIds.length);
      const { registered = [], alreadyUnlocked = [] } = await ask<{
        registered?: string[];
        alreadyUnlocked?: string[];
      }>(token, "/achievements/unlock-batch", { achievementIds });
      console.info(
        `📝 Registered ${registered.length} achievements server-side, ${alreadyUnlocked.length} already existed`,
      );
      const body = { rewardType: "achievement", rewardIds: achievementIds };
      reportBatch(await ask<BatchAnswer>(token, "/shop/claim-rewards-batch", body));
      if (failures === failuresBefore) setFlag(claimedKey(token));
    } catch (error) {
      console.error("Batch claim error:", error);
    } finally {
      isClaimingAll = false;
    }
  }

  return { claim, claimAll };
}
