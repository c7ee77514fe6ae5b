import { digestAccountPassword } from "#/bridge/accountPassword";
import { requestBackend } from "#/platform/backend";
import { forgetSession, readUserSession, signOut } from "../session";
import { clearRememberedPassword, type DialogStore, sayError, sayNothing, saySuccess } from "./dialogState";
import { CLOSED_PASSWORD_SECTION } from "./passwords";
import { verifySession } from "./signIn";

/** Signed out at once: the service hears of it when it can. */
export function handleLogout(store: DialogStore): void {
  if (!store.get().dialogSession) return;
  signOut();
  clearRememberedPassword(store);
  store.set({ ...CLOSED_PASSWORD_SECTION, dialogSession: null, mustChangePassword: false });
  saySuccess(store, (texts) => texts.success.loggedOut);
}

/** Ends the account for good; only its password can. */
export async function handleDeleteAccount(store: DialogStore, close: () => void): Promise<void> {
  const { dialogSession, rememberedPassword } = store.get();
  const session = readUserSession() ?? dialogSession;
  if (!dialogSession || !session) return;
  if (!rememberedPassword) return sayError(store, (texts) => texts.deleteNeedsLogin);
  const leave = () => {
    forgetSession();
    clearRememberedPassword(store);
    store.set({ dialogSession: null, deleteConfirmOpen: false });
    close();
  };
  sayNothing(store);
  store.set({ isBusy: true });
  try {
    const { email, username = "" } = session.user ?? {};
    const digested = await digestAccountPassword(email || username, rememberedPassword);
    if (!digested.success) throw new Error(digested.error);
    const body = { token: session.token, password_hash: digested.digest };
    const { ok, status, body: answer } = await requestBackend("DELETE", "/account", { body });
    // A network that answers in the service's place tells neither of a deletion nor of a refusal.
    if (!answer || status >= 500) throw new Error(`Status ${status}`);
    if (ok) leave();
    else await verifySession(store, session.token);
  } catch {
    // Only the answer may have got lost: then the service knows the session no more.
    await verifySession(store, session.token);
    if (readUserSession()) sayError(store, (texts) => texts.errors.networkError);
    else leave();
  } finally {
    store.set({ isBusy: false });
  }
}
