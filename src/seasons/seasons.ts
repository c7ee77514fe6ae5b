/*
 * Keeps the running season, one identity's part in it and its titles in a store, and carries the
 * requests that change them. Opening sets up the listeners and looks up the identity; when that
 * changes, what belonged to the former one is cleared and everything is read afresh. Reading
 * requests remember the identity they were sent for and drop the answer if it has changed
 * meanwhile. A failed request is logged and leaves the known season and participation standing,
 * and lookAgain makes up for a failed season check.
 */
import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { onWindowEvent } from "#/lib/events";
import { plainRecord, plainRecords } from "#/lib/plainRecord";
import { noteText, readFlag, readStoredJson } from "#/lib/storage";
import { createStore } from "#/lib/store";
import { type BackendRequest, requestBackend } from "#/platform/backend";
import type {
  EarnedSeasonTitle,
  SeasonParticipation,
  SeasonRecord,
  SeasonsState,
  SeasonTier,
  SeasonsValue,
} from "./context";
import { type ClaimedTier, claimTier, repeatClaims } from "./rewardClaims";
import { getSeasonIdentity } from "./seasonIdentity";

type ListKey = "declined_seasons" | "shown_season_optin";

/**
 * Anything stored that isn't a list counts as empty; the entries themselves are left unchecked.
 */
const readIds = (key: ListKey): unknown[] => {
  const stored = readStoredJson<unknown>(key, []);
  return Array.isArray(stored) ? stored : [];
};
/**
 * Adds without looking for duplicates; the filter in optIn takes out every copy.
 */
const addId = (key: ListKey, id: SeasonRecord["id"]) => noteText(key, JSON.stringify([...readIds(key), id]));

/** Throws when there is no usable answer, and so keeps what is known. */
async function ask<T>(method: "GET" | "POST", path: string, body?: BackendRequest["body"]): Promise<T> {
  const answer = await requestBackend<T>(method, path, { body });
  // Below 500 an answer with a body goes through, so a refusal with success false reaches the
  // caller. A 503 throws even if it has a body.
  if (!answer.body || answer.status >= 500) throw new Error(`Status ${answer.status}`);
  return answer.body;
}

const logFailure = (what: string) => (error: unknown) =>
  console.error(`[Season] Failed to ${what}:`, errorName(error));

/** The level that decides which season is offered. Only a host knows the points. */
async function seasonLevel(): Promise<number> {
  try {
    // 250 points give 1 + 2 = 3, and 99 give 1. Missing points, 0 and a failed call give 1 as
    // well.
    const { xp } = (await api().leaderboard.getLocalData()) as { xp?: number };
    return xp ? 1 + Math.floor(xp / 100) : 1;
  } catch {
    return 1;
  }
}

interface ActiveAnswer {
  success?: boolean;
  season?: SeasonRecord | null;
  participation?: SeasonParticipation | null;
  error?: string;
}

const titleIn = (record: Record<string, unknown>, key: string, lang: string): string | null => {
  // Languages other than German and Spanish read the English text. A missing German or Spanish
  // text gives null, not the English one.
  const text = record[`title_${key}_${lang === "de" || lang === "es" ? lang : "en"}`];
  return typeof text === "string" && text ? text : null;
};

const RANKS: Record<string, number> = { final: 3, mid: 2 };
/**
 * A key other than "final" and "mid" ranks lowest, with 1.
 */
const rankOf = ({ earned_title_key }: EarnedSeasonTitle) => RANKS[earned_title_key] ?? 1;

/** The running season and one's part in it, from one unlock of the journal to the next lock. */
export function createSeasons() {
  const state = createStore<SeasonsState>({
    activeSeason: null,
    participation: null,
    earnedTitles: [],
    isLoading: true,
    showOptInModal: false,
  });
  let identity: string | null = null;
  // Looked up side by side with the identity. If the hash comes first, the reading it starts ends
  // at once for want of an identity, and the identity's own reading sends it along; if it comes
  // second, everything is read again with it.
  let deviceHash: string | null = null;
  let isOpen = false;
  /** No answer came to the last look for a season. */
  let isDue = false;

  /** Opens the offer by itself once for each season. */
  function offer({ id }: SeasonRecord): void {
    // Either list keeps the offer from opening by itself; openOptInModal looks at neither.
    if (readIds("declined_seasons").includes(id) || readIds("shown_season_optin").includes(id)) return;
    addId("shown_season_optin", id);
    state.set({ showOptInModal: true });
  }

  function take({ success, season, participation, error }: ActiveAnswer): void {
    if (!success || !season) {
      if (error) console.info("[Season] No active season:", error);
      // A clear "no season" empties both, unlike a failure, which has thrown in ask and never gets
      // here.
      return state.set({ activeSeason: null, participation: null });
    }
    // Has to be compared before the new season is stored, or it would be the same each time.
    const isSameSeason = state.get().activeSeason?.id === season.id;
    const tiers = plainRecords<SeasonTier>(season.tiers, "tier_number", "xp_required");
    state.set({ activeSeason: { ...(plainRecord(season) as SeasonRecord), tiers } });
    if (participation) {
      state.set({ participation, ...(participation.opted_in ? { showOptInModal: false } : {}) });
    } else {
      // An answer without a participation leaves the known one standing within the same season;
      // only a change of season drops it.
      if (!isSameSeason) state.set({ participation: null });
      offer(season);
    }
  }

  async function checkForActiveSeason(): Promise<void> {
    const asked = identity;
    if (!asked) return;
    state.set({ isLoading: true });
    try {
      const query = new URLSearchParams({
        user_id: asked,
        is_beta_tester: String(readFlag("allow_prerelease_updates")),
        user_level: String(await seasonLevel()),
        ...(deviceHash ? { device_hash: deviceHash } : {}),
      });
      const answer = await ask<ActiveAnswer>("GET", `/seasons/active?${query.toString()}`);
      // The identity may have changed during the wait, and this answer would then show one
      // person's part to another.
      if (asked !== identity) return;
      isDue = false;
      take(answer);
      repeatLostClaims();
    } catch (error) {
      isDue = true;
      logFailure("check for active season")(error);
    } finally {
      // Also reached by the early return above: a check for a former identity must not end the
      // loading of the current one.
      if (asked === identity) state.set({ isLoading: false });
    }
  }

  async function loadTitles(): Promise<void> {
    const asked = identity;
    if (!asked) return;
    try {
      const { success, titles } = await ask<{ success?: boolean; titles?: unknown }>(
        "GET",
        `/seasons/earned-titles/${encodeURIComponent(asked)}`,
      );
      if (asked !== identity || !success || !titles) return;
      state.set({ earnedTitles: plainRecords<EarnedSeasonTitle>(titles, "earned_title_key") });
    } catch (error) {
      logFailure("load earned titles")(error);
    }
  }

  const readAll = () => Promise.all([checkForActiveSeason(), loadTitles()]);

  /** What belongs to somebody else goes at once. */
  async function followIdentity(): Promise<void> {
    const found = await getSeasonIdentity();
    // Looked at after the wait, as the store may have been closed by then. An unchanged identity
    // causes no new reading, however many events announce it.
    if (!isOpen || found === identity) return;
    identity = found;
    // The season itself isn't personal and stays on display while the new identity's data is read;
    // without any identity it goes too.
    state.set({ participation: null, earnedTitles: [], ...(found ? {} : { activeSeason: null }) });
    await readAll();
  }

  async function followDevice(): Promise<void> {
    try {
      deviceHash = (await api().leaderboard?.getDeviceHash?.()) || null;
      if (deviceHash) await readAll();
    } catch (error) {
      logFailure("get identifiers")(error);
    }
  }

  function markClaimed({ user_id, season_id, tier_number }: ClaimedTier): void {
    const { activeSeason, participation } = state.get();
    // Repeated claims come from storage and may be for another identity or season, so only those
    // that fit what is shown are marked. Tier 2 sets tier_2_claimed to 1.
    if (!participation || user_id !== identity || season_id !== activeSeason?.id) return;
    state.set({ participation: { ...participation, [`tier_${tier_number}_claimed`]: 1 } });
  }

  /** The service answers again: what it didn't answer before is asked once more. */
  const repeatLostClaims = () =>
    void repeatClaims().then((paid) => paid.forEach(markClaimed), logFailure("claim reward"));

  const claimReward: SeasonsValue["claimReward"] = async (tier_number) => {
    const season_id = state.get().activeSeason?.id;
    if (!identity || season_id === undefined) return null;
    const tier = { user_id: identity, season_id, tier_number };
    try {
      const answer = await claimTier(tier);
      // A refusal is handed to the caller without marking the tier, whereas null means that
      // nothing was asked or no answer came.
      if (!("error" in answer)) markClaimed(tier);
      return answer;
    } catch (error) {
      logFailure("claim reward")(error);
      return null;
    }
  };

  async function refreshParticipation(): Promise<void> {
    const asked = identity;
    if (!asked) return;
    try {
      const { success, participation } = await ask<ActiveAnswer>(
        "GET",
        `/seasons/progress/${encodeURIComponent(asked)}`,
      );
      if (asked !== identity) return;
      if (success && participation) state.set({ participation });
      repeatLostClaims();
    } catch (error) {
      logFailure("refresh participation")(error);
    }
  }

  async function optIn(): Promise<void> {
    const { activeSeason, participation } = state.get();
    if (!activeSeason || !identity || participation?.opted_in) return;
    const { id } = activeSeason;
    const declined = readIds("declined_seasons");
    if (declined.includes(id)) {
      noteText("declined_seasons", JSON.stringify(declined.filter((other) => other !== id)));
    }
    try {
      const body = { season_id: id, user_id: identity, device_hash: deviceHash };
      const { success } = await ask<{ success?: boolean }>("POST", "/seasons/opt-in", body);
      // Refused once the season is over: the one that has followed takes its place.
      if (success) state.set({ showOptInModal: false });
    } catch (error) {
      logFailure("opt in")(error);
    }
    // Also then: only the answer may have got lost.
    await checkForActiveSeason();
  }

  const addSeasonXp: SeasonsValue["addSeasonXp"] = async (xp_amount) => {
    const user_id = identity;
    if (!user_id || !state.get().participation?.opted_in) return {};
    try {
      const answer = await ask<{
        success?: boolean;
        current_xp: number;
        current_tier: number;
        previous_tier: number;
      }>("POST", "/seasons/add-xp", { user_id, xp_amount });
      if (!answer.success) return {};
      const { current_xp, current_tier, previous_tier } = answer;
      // After a change of identity the points belong to somebody else's state and aren't shown,
      // but the caller still learns the tiers.
      if (user_id === identity) showPoints(current_xp, current_tier);
      return { newTier: current_tier, previousTier: previous_tier };
    } catch (error) {
      logFailure("add XP")(error);
      return {};
    }
  };

  function showPoints(current_xp: number, current_tier: number): void {
    const { participation } = state.get();
    // Sets totals instead of adding, so the same update may arrive twice, from the answer and from
    // the season-xp-update event.
    if (participation) state.set({ participation: { ...participation, current_xp, current_tier } });
  }

  const closeOffer = () => state.set({ showOptInModal: false });

  return {
    state,

    /** Somebody comes back, or the network does: a season may have ended, or not been found. */
    async lookAgain(): Promise<void> {
      const { activeSeason } = state.get();
      // With a season known and no failed look, nothing is asked until its end date is reached. An
      // unreadable date gives NaN, which never counts as past.
      if (isDue || (activeSeason && Date.parse(activeSeason.end_date) <= Date.now())) await readAll();
    },

    /** The answer ends it with the next lock. */
    open(): () => void {
      const follow = () => void followIdentity().catch(logFailure("get identifiers"));
      const followOtherWindows = ({ key }: StorageEvent) => {
        // Storage events tell only of other windows; changes in this one come by
        // quillaby:season-identity-updated.
        if (key === "qb_season_identity") follow();
      };
      window.addEventListener("storage", followOtherWindows);
      const stops = [
        () => window.removeEventListener("storage", followOtherWindows),
        onWindowEvent("quillaby:season-identity-updated", follow),
        onWindowEvent("userAccountChanged", follow),
        onWindowEvent("season-xp-update", (detail) => {
          if (detail) showPoints(detail.currentXp, detail.currentTier);
        }),
        onWindowEvent("season-tier-up", (detail) => {
          console.info("[Season] Tier reached:", detail);
          void checkForActiveSeason();
        }),
      ];
      isOpen = true;
      follow();
      void followDevice();
      return () => {
        // Keeps an identity lookup still on its way from filling the store again. Clearing the
        // identity makes season, title and progress answers that come late be dropped, and lets
        // the next open() read everything anew, as the identity found then differs from null.
        isOpen = false;
        identity = null;
        stops.forEach((stop) => stop());
      };
    },

    operations: {
      checkForActiveSeason,
      optIn,
      // Declining is remembered in storage, whereas dismissOptInModal only closes the offer.
      declineOptIn: () => {
        const { activeSeason } = state.get();
        if (activeSeason) addId("declined_seasons", activeSeason.id);
        closeOffer();
      },
      dismissOptInModal: closeOffer,
      openOptInModal: () => {
        const { activeSeason, participation } = state.get();
        if (activeSeason && !participation?.opted_in) state.set({ showOptInModal: true });
      },
      addSeasonXp,
      claimReward,
      refreshParticipation,
      getSeasonTitle: (lang) => {
        const { activeSeason, participation } = state.get();
        const key = participation?.earned_title_key;
        return activeSeason && key ? titleIn(activeSeason, key, lang) : null;
      },
      getBestSeasonTitle: (lang) => {
        // Sorted as a copy, since sort would reorder the list inside the state. Equal ranks give
        // 0, so the end date decides: of two "final" titles the later one wins. An empty list
        // leaves best undefined, and the answer is null.
        const [best] = [...state.get().earnedTitles].sort(
          (a, b) => rankOf(b) - rankOf(a) || Date.parse(b.end_date) - Date.parse(a.end_date),
        );
        return best ? titleIn(best, best.earned_title_key, lang) : null;
      },
    } satisfies Partial<SeasonsValue>,
  };
}
