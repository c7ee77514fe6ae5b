import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { plainRecord } from "#/lib/plainRecord";
import { requestBackend } from "#/platform/backend";
import { askWithPageSession, linkToBoard, unlinkFromBoard } from "../boardAccount";
import { readUserSession } from "../session";
import {
  type BoardEntry,
  type DialogStore,
  type LeaderboardStatus,
  refreshLeaderboardRegistration,
  sayError,
  saySuccess,
} from "./dialogState";
import { refusalText } from "./refusals";

/** A place without a name is none. */
function readPlace(value: unknown) {
  const { username, ...place } = plainRecord<BoardEntry & { id: string }>(value);
  return username ? { username, xp: 0, achievement_points: 0, ...place } : null;
}

const shownAccount = (store: DialogStore) => store.get().dialogSession?.user?.id;

export async function checkLeaderboardLink(store: DialogStore): Promise<void> {
  const account = shownAccount(store);
  if (!store.get().dialogSession) return;
  try {
    const path = "/account/leaderboard-status";
    const { ok, body } = await askWithPageSession<Partial<LeaderboardStatus>>("GET", path, {
      fromDevice: true,
    });
    if (!ok || !body || shownAccount(store) !== account) return;
    const linked = readPlace(body.linked_leaderboard);
    const unlinked = readPlace(body.unlinked_leaderboard);
    const country = linked?.country || unlinked?.country;
    store.set({
      leaderboardStatus: {
        show_in_leaderboard: body.show_in_leaderboard === true,
        linked_leaderboard: linked,
        unlinked_leaderboard: unlinked?.id ? { ...unlinked, id: unlinked.id } : null,
      },
      ...(country ? { linkCountry: country } : {}),
    });
  } catch (error) {
    console.error("Failed to check leaderboard link status:", errorName(error));
  }
}

/** Looks while somebody types whether the name is free. */
export async function checkLeaderboardUsername(store: DialogStore, name: string): Promise<void> {
  store.set({ linkCustomName: name });
  if (name.length < 3) return store.set({ linkNameError: null, linkNameSuggestions: [] });
  try {
    const path = `/account/check-leaderboard-username/${encodeURIComponent(name)}`;
    const { body } = await requestBackend<{ available?: boolean; suggestions?: string[] }>("GET", path);
    // An answer about an earlier name says nothing about this one, nor does one that isn't the service's.
    if (!body || store.get().linkCustomName !== name) return;
    if (body.available) store.set({ linkNameError: null, linkNameSuggestions: [] });
    else
      store.set({
        linkNameError: (texts) => texts.leaderboard.usernameTaken,
        linkNameSuggestions: body.suggestions ?? [],
      });
  } catch (error) {
    console.error("Failed to check the leaderboard name:", errorName(error));
  }
}

/** `existingId` takes over what this device has registered before. */
export async function linkLeaderboard(
  store: DialogStore,
  achievement_points: number,
  existingId?: string,
): Promise<void> {
  const { dialogSession, linkUsesOtherName, linkCustomName, linkCountry: country } = store.get();
  if (!dialogSession) return;
  store.set({ isLinking: true, dialogError: null });
  try {
    const { totalXP: xp } = await api().level.getUserLevel();
    const points = { xp, achievement_points };
    const name = (linkUsesOtherName && linkCustomName) || dialogSession.user?.username;
    const { status, body } = await linkToBoard({
      leaderboard_username: name,
      country,
      ...points,
      ...(existingId === undefined ? {} : { claim_existing_id: existingId }),
    });
    if (!body) throw new Error("The answer can't be read");
    console.info("[Leaderboard Link] Response:", status, body.success === true);
    if (body.success) {
      saySuccess(store, (texts) => texts.leaderboard.linkSuccess);
      store.set({ linkDialogOpen: false });
      refreshLink(store);
      const authToken = readUserSession()?.token;
      await api().leaderboard.sync({ ...points, ...(authToken ? { authToken } : {}) });
    } else if (body.error === "username_taken") {
      store.set({
        linkNameError: (texts) => texts.leaderboard.usernameTaken,
        linkNameSuggestions: body.suggestions ?? [],
        linkUsesOtherName: true,
        linkCustomName: body.taken_username ?? "",
      });
    } else if (status === 409) {
      sayError(
        store,
        refusalText(body.message || body.error, (texts) => texts.linkConflict),
      );
      refreshLink(store);
    } else
      sayError(
        store,
        refusalText(body.message, (texts) => texts.linkFailed),
      );
  } catch (error) {
    console.error("Leaderboard link failed:", errorName(error));
    sayError(store, (texts) => texts.errors.networkError);
    refreshLink(store);
  } finally {
    store.set({ isLinking: false });
  }
}

/** Whatever was changed, or perhaps was: when no answer came, only that may have got lost. */
function refreshLink(store: DialogStore): void {
  void checkLeaderboardLink(store);
  void refreshLeaderboardRegistration(store);
}

export async function unlinkLeaderboard(store: DialogStore, keepsEntry: boolean): Promise<void> {
  if (!store.get().dialogSession) return;
  store.set({ isLinking: true, dialogError: null });
  try {
    const { body } = await unlinkFromBoard(keepsEntry);
    if (!body) throw new Error("The answer can't be read");
    if (body.success) {
      saySuccess(store, (texts) => texts.leaderboard.unlinkSuccess);
      store.set({ unlinkConfirmOpen: false });
    } else
      sayError(
        store,
        refusalText(body.message, (texts) => texts.unlinkFailed),
      );
    refreshLink(store);
  } catch (error) {
    console.error("Leaderboard unlink failed:", errorName(error));
    sayError(store, (texts) => texts.errors.networkError);
    refreshLink(store);
  } finally {
    store.set({ isLinking: false });
  }
}

export async function setLeaderboardVisibility(store: DialogStore, isShown: boolean): Promise<void> {
  if (!store.get().dialogSession) return;
  try {
    const body = { show_in_leaderboard: isShown };
    const { ok, body: answer } = await askWithPageSession("PUT", "/account/leaderboard-settings", { body });
    const { leaderboardStatus } = store.get();
    if (ok && answer && leaderboardStatus)
      store.set({ leaderboardStatus: { ...leaderboardStatus, show_in_leaderboard: isShown } });
  } catch (error) {
    console.error("Failed to update leaderboard visibility:", errorName(error));
    refreshLink(store);
  }
}
