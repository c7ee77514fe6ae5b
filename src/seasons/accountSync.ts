import { signedInAccount } from "#/account/session";
import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { sendWindowEvent } from "#/lib/events";
import { readStoredText, writeStoredText } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";
import { podiumAchievement, readSeasonPodiums } from "./podiums";
import { getSeasonIdentity, keepSeasonIdentity } from "./seasonIdentity";

/** Gives this device the season identity of its account. What the device did before goes over to it. */
export async function SeasonIdentitySync(): Promise<void> {
  try {
    const account = await signedInAccount();
    // Without an answer the account's own place may take the device's before the next try.
    const isKeptNow = await keepSeasonIdentity();
    // While the journal is locked only the bridge knows who is signed in.
    const local = (await getSeasonIdentity()) ?? account;
    if (!local) return;
    const answer = await api().userAccount?.adoptSeasonIdentity?.(local);
    // Somebody else may have signed in meanwhile: then this is another account's.
    if (!answer?.success || !answer.identity || (await signedInAccount()) !== account) return;
    const identity = String(answer.identity);
    const isNew = isKeptNow || identity !== readStoredText("qb_season_identity");
    if (isNew) writeStoredText("qb_season_identity", identity);
    writeStoredText("qb_season_identity_source", "account");
    if (isNew) sendWindowEvent("quillaby:season-identity-updated");
  } catch (error) {
    console.warn("[SeasonIdentitySync] sync failed:", errorName(error));
  }
}

/** Fetches the places won in past seasons. Whatever fails leaves the known ones. */
export async function syncSeasonPodiums(): Promise<void> {
  try {
    const identity = await getSeasonIdentity();
    if (!identity) return;
    const { ok, body } = await requestBackend<{ success?: boolean; podiums?: unknown }>(
      "POST",
      "/seasons/podium-status",
      { body: { user_id: identity } },
    );
    if (!ok || body?.success !== true || !Array.isArray(body.podiums)) return;
    const text = JSON.stringify(body.podiums);
    if (text !== (readStoredText("quillaby_season_podiums") ?? "[]")) {
      writeStoredText("quillaby_season_podiums", text);
      sendWindowEvent("quillaby:season-podiums");
    }
    for (const podium of readSeasonPodiums()) {
      const achievementId = podiumAchievement(podium);
      if (achievementId) sendWindowEvent("achievement:unlock", { achievementId });
    }
  } catch {
    // The next start asks again.
  }
}
