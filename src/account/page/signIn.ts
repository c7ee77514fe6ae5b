import { AchievementAccountSync } from "#/achievements/accountSync";
import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { sendWindowEvent } from "#/lib/events";
import { requestBackend } from "#/platform/backend";
import { SeasonIdentitySync } from "#/seasons/accountSync";
import type { AccountUser } from "#/bridge/contract/account";
import { refreshKestruneLink } from "../kestrune";
import { pushProfileToAccount, syncAvatarUnlocksWithAccount, syncProfileWithAccount } from "../profileSync";
import {
  confirmSession,
  endSession,
  forgetSession,
  readUserSession,
  storeUserSession,
  type UserSession,
} from "../session";
import {
  clearRememberedPassword,
  type DialogStore,
  type Message,
  rememberPassword,
  sayError,
  sayNothing,
  saySuccess,
} from "./dialogState";
import { beginAnewSoon, refusalText, thrownText, turnedAwayText } from "./refusals";

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
export const isEmail = (text: string): boolean => EMAIL.test(text);
export const SHORTEST_PASSWORD = 8;

/** Brings account and device together; nothing waits for it. */
function followLogin(profile: () => Promise<void>): void {
  for (const step of [
    profile,
    syncAvatarUnlocksWithAccount,
    AchievementAccountSync,
    refreshKestruneLink,
    SeasonIdentitySync,
  ]) {
    void step().catch((error: unknown) => console.warn("After the sign-in:", errorName(error)));
  }
}

/** Keeps the session that the bridge has just opened; both stores get it, or none. */
export function takeSession(store: DialogStore, session: UserSession): void {
  try {
    storeUserSession(session);
  } catch (error) {
    forgetSession();
    throw error;
  }
  store.set({ dialogSession: session });
}

export function enterAccount(): void {
  sendWindowEvent("quillaby-user-login");
  followLogin(() => syncProfileWithAccount({ trigger: "login" }));
}

function turnAway(store: DialogStore, reason: Message): void {
  sayError(store, reason);
  forgetSession();
  clearRememberedPassword(store);
  store.set({ dialogSession: null });
  beginAnewSoon();
}

export async function handleLogin(store: DialogStore): Promise<void> {
  const { usernameInput: username, passwordInput: password } = store.get();
  sayNothing(store);
  if (!username || !password) return sayError(store, (texts) => texts.errors.loginFailed);
  store.set({ isBusy: true });
  try {
    const answer = await api().userAccount.login({ username, password });
    if (!answer.success) {
      const reason = turnedAwayText(answer.error);
      if (reason) turnAway(store, reason);
      else
        sayError(
          store,
          refusalText(answer.error, (texts) => texts.errors.loginFailed),
        );
      return;
    }
    const { session, user } = answer;
    takeSession(store, { token: session.token, expires_at: session.expires_at, user });
    rememberPassword(store, password);
    store.set({
      mustChangePassword: user.must_change_password ?? false,
      usernameInput: "",
      passwordInput: "",
    });
    saySuccess(store, (texts) => texts.success.loggedIn);
    enterAccount();
  } catch (error) {
    sayError(store, thrownText(error));
  } finally {
    store.set({ isBusy: false });
  }
}

type RegistrationFields = Record<
  "usernameInput" | "emailInput" | "passwordInput" | "confirmPasswordInput",
  string
>;

/** The first thing that is wrong with what was typed. */
export function findRegistrationMistake(fields: RegistrationFields): Message | undefined {
  const { usernameInput: name, emailInput, passwordInput, confirmPasswordInput } = fields;
  if (name.length < 3 || name.length > 20) return (texts) => texts.errors.usernameTooShort;
  if (!/^[A-Za-z0-9_]+$/.test(name)) return (texts) => texts.errors.usernameInvalid;
  if (!isEmail(emailInput)) return (texts) => texts.errors.invalidEmail;
  if (passwordInput.length < SHORTEST_PASSWORD) return (texts) => texts.errors.passwordTooShort;
  if (passwordInput !== confirmPasswordInput) return (texts) => texts.errors.passwordMismatch;
  return undefined;
}

/** An earlier answer may have got lost: then the name is taken by this very account, and it opens. */
async function registerOnce(account: Record<"username" | "email" | "password", string>) {
  const { userAccount } = api();
  const answer = await userAccount.register(account);
  if (answer.success || !answer.error?.includes("already taken")) return answer;
  const own = await userAccount.login({ username: account.email, password: account.password });
  if (own.success && own.user.username === account.username) return own;
  // Another one of the same person.
  if (own.success) await userAccount.logout();
  return answer;
}

export async function handleRegister(store: DialogStore): Promise<void> {
  const fields = store.get();
  sayNothing(store);
  const mistake = findRegistrationMistake(fields);
  if (mistake) return sayError(store, mistake);
  store.set({ isBusy: true });
  try {
    const { passwordInput: password } = fields;
    const username = fields.usernameInput.toLowerCase();
    const email = fields.emailInput.toLowerCase();
    const answer = await registerOnce({ username, email, password });
    if (!answer.success) return refuseRegistration(store, answer.error ?? "");
    takeSession(store, { ...answer.session, user: answer.user });
    rememberPassword(store, password);
    store.set({ usernameInput: "", emailInput: "", passwordInput: "", confirmPasswordInput: "" });
    saySuccess(store, (texts) => texts.success.registered);
    followLogin(pushProfileToAccount);
  } catch (error) {
    sayError(store, thrownText(error));
  } finally {
    store.set({ isBusy: false });
  }
}

function refuseRegistration(store: DialogStore, error: string): void {
  if (error.includes("DEVICE_BANNED")) {
    sayError(store, (texts) => texts.errors.deviceBanned);
    beginAnewSoon();
  } else if (error.includes("already taken")) sayError(store, (texts) => texts.errors.usernameTaken);
  else if (error.includes("already registered")) sayError(store, (texts) => texts.errors.emailTaken);
  else
    sayError(
      store,
      refusalText(error, (texts) => texts.errors.registerFailed),
    );
}

interface Verified {
  valid?: boolean;
  user?: AccountUser;
  error?: string;
}

/** Asks the service whether a session still holds. Only its own word ends one: being offline says nothing. */
export async function verifySession(store: DialogStore, token: string): Promise<AccountUser | null> {
  try {
    const { ok, status, body } = await requestBackend<Verified>("POST", "/account/verify", {
      body: { token },
    });
    console.info("[UserAccountModal] Session verification answered with status", status);
    if (ok && !body) return null;
    if (ok && body?.valid === true && body.user) {
      store.set({ dialogSession: await confirmSession(token, body.user) });
      return body.user;
    }
    const turnedAway = turnedAwayText(body?.error);
    if (!turnedAway && !(ok ? body?.valid === false : status === 401)) return null;
    console.warn("[UserAccountModal] The session has ended, status", status);
    const wasCurrent = readUserSession()?.token === token;
    await endSession(token);
    if (!wasCurrent) return null;
    store.set({ dialogSession: null, ...(turnedAway ? { turnedAway } : {}) });
  } catch {
    // No answer came.
  }
  return null;
}
