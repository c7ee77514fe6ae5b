import { requestBackend, UPLOAD_WITHIN_MS } from "#/platform/backend";
import { forgetAccount, keepAccount, keepUser, readAccount } from "./accountStore";
import { digestAccountPassword, digestNewPassword } from "./accountPassword";
import { type Answer, askBackend } from "./askBackend";
import type {
  AccountBridge,
  AccountSession,
  AccountUser,
  AchievementsOnAccount,
  AvatarUnlock,
  HeldSession,
  SignInResult,
} from "./contract/account";
import type { SuccessResult } from "./contract/results";
import { getOrCreateDeviceHash } from "./deviceHash";

type Asked = SuccessResult<{ data: Answer }>;
type Verified = { valid?: boolean; user?: AccountUser };

const failed = (error: string | undefined): { success: false; error: string } => ({
  success: false,
  error: error ?? "Network error",
});

/** A result of its own for what the service answered; its refusals pass through. */
const resultOf = <T>(asked: Asked, read: (data: Answer) => T): SuccessResult<T> =>
  asked.success ? { success: true, ...read(asked.data) } : (failed(asked.error) as SuccessResult<T>);
const nothing = () => ({});

/** Asks on behalf of the signed-in user, whose token travels in the body. */
async function askAsUser(
  method: "POST" | "PUT",
  path: string,
  body: Answer = {},
  { refusal, withinMs }: { refusal?: string | false; withinMs?: number } = {},
): Promise<Asked> {
  const { session_token: token, user_id: user } = readAccount();
  if (!token) return failed("Not logged in");
  if (refusal) return failed(refusal);
  const asked = await askBackend(method, path, { body: { token, ...body }, withinMs });
  // Whoever has signed out, or in as somebody else, gets nothing of this account any more.
  return readAccount().user_id === user ? asked : failed("Not logged in");
}

/** Reads what the account holds; `none` stands for it when nobody is signed in or the service refuses. */
async function readFromAccount<T extends object>(path: string, read: (data: Answer) => T, none: T) {
  if (!readAccount().session_token) return { success: false, ...none };
  const asked = await askAsUser("POST", path);
  return asked.success ? { success: true, ...read(asked.data) } : { ...failed(asked.error), ...none };
}

/** In one write: a full device keeps the account whole or not at all. */
const keepSession = ({ token, expires_at, user: { id, username, email } }: HeldSession): void =>
  keepAccount({ session_token: token, expires_at, user_id: id, username, email });

function signIn(asked: Asked): SignInResult {
  if (!asked.success) return failed(asked.error);
  const { user, session } = asked.data as { user?: AccountUser; session?: AccountSession };
  if (!user || !session?.token) return failed("API request failed");
  keepSession({ token: session.token, expires_at: session.expires_at, user });
  return { success: true, user, session };
}

async function checkFree(path: string): Promise<{ available: boolean }> {
  const asked = await askBackend("GET", path);
  return asked.success ? (asked.data as { available: boolean }) : { available: false };
}

const isText = (value: unknown): value is string => typeof value === "string" && value !== "";
const textOrNull = (value: unknown) => (isText(value) ? value : null);
const plainEmail = (email: string) => email.toLowerCase().trim();

const unlocks = ({ items }: Answer) => ({ items: Array.isArray(items) ? (items as AvatarUnlock[]) : [] });
const achieved = ({ data }: Answer) => ({ data: (data as AchievementsOnAccount | undefined) ?? null });
const kestrune = ({ kestruneHash }: Answer) => ({ kestruneHash: textOrNull(kestruneHash) });

export const userAccount: AccountBridge = {
  checkUsername: (name) => checkFree(`/account/check-username/${encodeURIComponent(name)}`),
  checkEmail: (email) => checkFree(`/account/check-email/${encodeURIComponent(email)}`),

  register: async ({ username, email, password }) => {
    const { hash, salt } = await digestNewPassword(password);
    const body = {
      username: username.toLowerCase(),
      email: email.toLowerCase(),
      password_hash: hash,
      password_salt: salt,
      device_hash: getOrCreateDeviceHash(),
      client_type: "direct",
    };
    return signIn(await askBackend("POST", "/account/register", { body }));
  },

  login: async ({ username, password }) => {
    const digested = await digestAccountPassword(username, password);
    if (!digested.success) return failed(digested.error);
    const body = {
      username: username.toLowerCase(),
      password_hash: digested.digest,
      device_hash: getOrCreateDeviceHash(),
    };
    return signIn(await askBackend("POST", "/account/login", { body }));
  },

  changePassword: async ({ currentPassword, newPassword }) => {
    const { session_token: token, username } = readAccount();
    if (!token || !username) return failed("Not logged in");
    const current = await digestAccountPassword(username, currentPassword);
    if (!current.success) return failed(current.error);
    const { hash, salt } = await digestNewPassword(newPassword);
    const body = {
      token,
      current_password_hash: current.digest,
      new_password_hash: hash,
      new_password_salt: salt,
    };
    return resultOf(await askBackend("POST", "/account/change-password", { body }), nothing);
  },

  verifySession: async () => {
    const { session_token: token } = readAccount();
    if (!token) return { valid: false };
    try {
      const answer = await requestBackend<Verified>("POST", "/account/verify", { body: { token } });
      const { valid, user } = answer.body ?? {};
      // Somebody may have signed in anew while the answer was on its way: it says nothing about them.
      if (readAccount().session_token !== token) return { valid: false };
      if (answer.ok && valid && user) {
        keepUser(user);
        return { valid: true, user };
      }
      // Only the service's own word ends a session: being offline says nothing about it.
      if (answer.body && answer.status < 500) forgetAccount();
    } catch {
      // No answer came.
    }
    return { valid: false };
  },

  logout: async () => {
    const { session_token: token } = readAccount();
    forgetAccount();
    if (token) await askBackend("POST", "/account/logout", { body: { token } });
    return { success: true };
  },

  getLocalSession: () => {
    const { session_token: token, expires_at, user_id: id, username = "", email } = readAccount();
    if (!token || id === undefined) return null;
    return { token, expires_at, user: { id, username, ...(email === undefined ? {} : { email }) } };
  },

  keepSession,

  getCurrentDeviceHash: getOrCreateDeviceHash,

  syncProfile: async (profile) =>
    resultOf(
      await askAsUser("PUT", "/account/profile", { profile }, { withinMs: UPLOAD_WITHIN_MS }),
      nothing,
    ),

  getProfile: async () => {
    const { data } = await askAsUser("POST", "/account/profile/get");
    return (data?.profile as Record<string, unknown> | undefined) ?? null;
  },

  syncAvatarUnlocks: async (items) => {
    const refusal = !Array.isArray(items) && "Invalid payload";
    return resultOf(await askAsUser("PUT", "/account/avatar-unlocks", { items }, { refusal }), unlocks);
  },

  getAvatarUnlocks: () => readFromAccount("/account/avatar-unlocks/get", unlocks, { items: [] }),

  syncAchievements: async (progress) => {
    const { achievements, xp, titles } = progress;
    const refusal = !(Array.isArray(achievements) && Array.isArray(titles)) && "Invalid payload";
    const body = { achievements, xp, titles };
    return resultOf(await askAsUser("PUT", "/account/achievements", body, { refusal }), achieved);
  },

  getAchievements: () => readFromAccount("/account/achievements/get", achieved, { data: null }),

  requestPasswordReset: async (email) => {
    if (!isText(email)) return failed("Invalid email");
    const body = { email: plainEmail(email) };
    return resultOf(await askBackend("POST", "/account/request-reset", { body }), nothing);
  },

  resetPassword: async ({ email, code, newPassword }) => {
    if (!isText(email) || !isText(code) || !isText(newPassword)) return failed("Invalid payload");
    const { hash, salt } = await digestNewPassword(newPassword);
    const body = { email: plainEmail(email), code: code.trim(), password_hash: hash, password_salt: salt };
    return resultOf(await askBackend("POST", "/account/reset-password", { body }), nothing);
  },

  linkKestrune: async (code) => {
    const refusal = !isText(code) && "Invalid code";
    return resultOf(await askAsUser("POST", "/account/kestrune-link", { code }, { refusal }), kestrune);
  },

  getKestruneLink: () => readFromAccount("/account/kestrune-link/get", kestrune, { kestruneHash: null }),

  unlinkKestrune: async () => resultOf(await askAsUser("POST", "/account/kestrune-link/remove"), nothing),

  getSeasonIdentity: () =>
    readFromAccount("/account/season-identity/get", ({ identity }) => ({ identity: textOrNull(identity) }), {
      identity: null,
    }),

  adoptSeasonIdentity: async (identity) => {
    const refusal = !isText(identity) && "Invalid identity";
    const body = { local_identity: identity };
    const asked = await askAsUser("POST", "/account/season-identity/adopt", body, { refusal });
    return resultOf(asked, (data) => ({
      identity: textOrNull(data.identity) ?? identity,
      merged: data.merged === true,
    }));
  },

  deleteAccount: async () =>
    failed("Account deletion is not available on mobile yet — please use the desktop app."),
};
