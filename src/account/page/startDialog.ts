import { errorName } from "#/lib/errorMessage";
import { joinSessions, onSessionChange, readUserSession } from "../session";
import { checkLeaderboardLink } from "./boardLink";
import { type DialogStore, refreshLeaderboardRegistration } from "./dialogState";
import { CLOSED_PASSWORD_SECTION } from "./passwords";
import { verifySession } from "./signIn";

/** Finds out who is signed in, and has the service confirm it. */
async function loadDialogSession(store: DialogStore): Promise<void> {
  const held = await joinSessions();
  if (held) store.set({ dialogSession: held });
  else void refreshLeaderboardRegistration(store);
  // Without the bridge's word only the service's own shows somebody as signed in.
  const session = held ?? readUserSession();
  if (session) await verifySession(store, session.token);
}

/** Runs while a page holds the dialog, open or not; answers how to end it. */
export function startDialog(store: DialogStore): () => void {
  let shown = store.get().dialogSession;
  const stopFollowing = store.subscribe(() => {
    const { dialogSession } = store.get();
    if (dialogSession === shown) return;
    // What is known of a place on the boards is the last one's.
    if (dialogSession?.user?.id !== shown?.user?.id) void refreshLeaderboardRegistration(store);
    shown = dialogSession;
    if (dialogSession) void checkLeaderboardLink(store);
    else store.set({ leaderboardStatus: null });
  });
  /** Whoever another window's lock took off this page is soon back. */
  let taken: string | number | undefined;
  const stopHearing = onSessionChange((byOtherWindow) => {
    const session = readUserSession();
    if (!session) {
      taken = byOtherWindow ? store.get().dialogSession?.user?.id : undefined;
      store.set({
        dialogSession: null,
        mustChangePassword: false,
        rememberedPassword: null,
        appleLinked: false,
      });
      // What somebody was typing is for nobody else; after another window's lock they go on with it.
      if (!byOtherWindow) store.set({ ...CLOSED_PASSWORD_SECTION, deleteConfirmOpen: false });
    } else if (byOtherWindow || (taken !== undefined && taken === session.user?.id)) {
      taken = undefined;
      store.set({ dialogSession: session });
    }
  });
  void loadDialogSession(store).catch((error: unknown) =>
    console.error("[UserAccountModal] The session can't be read:", errorName(error)),
  );
  return () => {
    stopFollowing();
    stopHearing();
  };
}
