import { sendWindowEvent } from "#/lib/events";
import { requestBackend } from "#/platform/backend";
import { getSeasonIdentity } from "#/seasons/seasonIdentity";

interface SeasonAnswer {
  success?: boolean;
  current_xp: number;
  current_tier: number;
  previous_tier: number;
  noParticipation?: boolean;
  error?: string;
}

/** Points also count for the running season. Nobody waits for this, and its failures change nothing. */
export async function reportSeasonPoints(points: number): Promise<void> {
  if (points <= 0) return;
  try {
    const identity = await getSeasonIdentity();
    if (!identity) return;
    const { body } = await requestBackend<SeasonAnswer>("POST", "/seasons/add-xp", {
      body: { user_id: identity, xp_amount: points },
    });
    if (!body?.success) {
      if (!body?.noParticipation) console.error("Season XP error:", body?.error);
      return;
    }
    sendWindowEvent("season-xp-update", { currentXp: body.current_xp, currentTier: body.current_tier });
    if (body.current_tier > body.previous_tier) {
      sendWindowEvent("season-tier-up", { newTier: body.current_tier, previousTier: body.previous_tier });
    }
  } catch (error) {
    console.error("Season XP error:", error);
  }
}
