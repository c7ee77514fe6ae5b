import type { AccountSession, AccountUser } from "#/bridge/contract/account";
import { isIosPlatform, requestAppleAuthorization } from "#/platform/appleSignIn";
import { type BackendRequest, requestBackend } from "#/platform/backend";
import { keepInBridge, readUserSession } from "../session";
import { type DialogStore, type Message, sayError, sayNothing, saySuccess } from "./dialogState";
import { thrownText } from "./refusals";
import { enterAccount, takeSession } from "./signIn";

interface AppleAnswer {
  success?: boolean;
  error?: string;
  session?: AccountSession;
  user?: AccountUser;
}

type Refused = { success: false; error: string };
type Read<T> = (answer: AppleAnswer, isOk: boolean, status: number) => T | Refused;

/** Takes what Apple says about somebody to the service. */
async function askWithApple<T>(
  path: string,
  requestFor: (identity: { identity_token: string; email?: string }) => BackendRequest,
  read: Read<T>,
): Promise<T | Refused> {
  if (!isIosPlatform()) return { success: false, error: "not_available" };
  const authorized = await requestAppleAuthorization();
  if (!authorized.ok) return { success: false, error: authorized.error };
  const { token: identity_token, email } = authorized;
  try {
    const request = requestFor({ identity_token, ...(email ? { email } : {}) });
    const answer = await requestBackend<AppleAnswer>("POST", path, request);
    return read(answer.body ?? {}, answer.ok, answer.status);
  } catch {
    return { success: false, error: "network_error" };
  }
}

export const signInWithApple = () =>
  askWithApple<{ success: true; session: AccountSession; user: AccountUser }>(
    "/account/apple",
    (identity) => ({ body: { ...identity, client_type: "direct", origin_app: "quillaby" } }),
    ({ session, user, error }, isOk) =>
      isOk && session?.token && user
        ? { success: true, session, user }
        : { success: false, error: error || "apple_failed" },
  );

export const linkAppleAccount = (token: string) =>
  askWithApple<{ success: true }>(
    "/account/apple-link",
    ({ identity_token }) => ({ token, body: { identity_token } }),
    ({ success, error }, isOk, status) =>
      isOk && success === true
        ? { success: true }
        : { success: false, error: error || (status === 409 ? "apple_already_linked" : "link_failed") },
  );

const SIGN_IN_REFUSALS: Record<string, Message> = { network_error: (texts) => texts.apple.offline };
const LINK_REFUSALS: Record<string, Message> = {
  network_error: (texts) => texts.apple.offline,
  apple_already_linked: (texts) => texts.apple.alreadyLinked,
};

export async function handleAppleSignIn(store: DialogStore): Promise<void> {
  sayNothing(store);
  store.set({ isBusy: true });
  try {
    const answer = await signInWithApple();
    if (answer.success) {
      const session = { ...answer.session, user: answer.user };
      await keepInBridge(session);
      takeSession(store, session);
      saySuccess(store, (texts) => texts.success.loggedIn);
      enterAccount();
    } else if (answer.error !== "canceled")
      sayError(store, SIGN_IN_REFUSALS[answer.error] ?? ((texts) => texts.apple.signInFailed));
  } catch (error) {
    sayError(store, thrownText(error));
  } finally {
    store.set({ isBusy: false });
  }
}

export async function handleAppleLink(store: DialogStore): Promise<void> {
  const token = readUserSession()?.token;
  if (!store.get().dialogSession || !token) return;
  sayNothing(store);
  store.set({ isBusy: true });
  try {
    const answer = await linkAppleAccount(token);
    if (answer.success) {
      store.set({ appleLinked: true });
      saySuccess(store, (texts) => texts.apple.linkSuccess);
    } else if (answer.error !== "canceled")
      sayError(store, LINK_REFUSALS[answer.error] ?? ((texts) => texts.apple.linkFailed));
  } finally {
    store.set({ isBusy: false });
  }
}
