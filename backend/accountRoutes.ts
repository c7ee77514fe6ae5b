/*
 * Carries an account from registration through sign-in and password changes to its deletion. A
 * page first asks lookup for the salt, makes the password's digest with it and sends that digest;
 * what is stored is a slow hash of the digest. The routes change accounts and sessions in memory
 * through the helpers of accounts.ts and save before they answer. A forgotten password takes two
 * calls: requestReset stores a hashed code, and resetPassword trades the code for a new password.
 */
import { randomInt } from "node:crypto";
import {
  type Account,
  accountOf,
  closeSession,
  closeSessions,
  createAccount,
  findAccount,
  hashSecret,
  isSecret,
  openSession,
  refuseBannedDevice,
  removeAccount,
  renewSession,
  userOf,
} from "./accounts";
import { RefusedRequest, type Route, SUCCESS, textField } from "./route";

/**
 * At most one for each address, since requestReset puts a new one in place of the old.
 */
interface PasswordReset {
  email: string;
  secret: Account["secret"];
  expiresAt: number;
  /** At this code, and at those that the address got before it: a new code brings no new ones. */
  guesses: Guesses;
}

/**
 * Handed on from code to code, so asking again doesn't buy more guesses. A code from 12:00 counts
 * until 12:15; one asked for at 12:10 runs until 12:25 but keeps the old count up to 12:15, and
 * only then starts from zero.
 */
interface Guesses {
  count: number;
  /** The end of the first code that they count for. */
  until: number;
}

declare module "./data" {
  interface BackendTables {
    passwordResets?: PasswordReset[];
  }
}

const RESET_MINUTES = 15;
const RESET_ATTEMPTS = 5;

/**
 * Small letters only, because findAccount lowers what it looks for and would miss a name with
 * capitals. Without an "@" a username can't be mistaken for an address either, and findAccount
 * searches both.
 */
const USERNAME = /^[a-z0-9_]{3,20}$/;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
const DIGEST = /^[0-9a-f]{64}$/;

/** In whatever letters an address is written, it is one. */
const emailField = (body: Record<string, unknown>) => textField(body, "email", EMAIL).toLowerCase();

/** Makes a password's digest the account's own; every password since the first form is of this one. */
async function setPassword(account: Account, hash: string, salt: string): Promise<void> {
  // The only wait comes before the first change, so nobody sees the new secret with the old salt.
  account.secret = await hashSecret(hash);
  account.salt = salt;
  account.hash_version = "v2";
  delete account.must_change_password;
}

const register: Route = async ({ body, data }) => {
  refuseBannedDevice(data, body.device_hash);
  const username = textField(body, "username", USERNAME);
  const email = emailField(body);
  const salt = textField(body, "password_salt", DIGEST);
  const secret = await hashSecret(textField(body, "password_hash", DIGEST));
  // Nothing waits between these looks and the new record: of two at once only one gets the name.
  if (findAccount(data, username)) throw new RefusedRequest(409, "Username already taken");
  if (findAccount(data, email)) throw new RefusedRequest(409, "Email already registered");
  const account = createAccount(data, { username, email, salt, secret, hash_version: "v2" });
  // The answer holds the token itself; the sessions table keeps just its digest.
  const session = openSession(data, account, body.device_hash);
  await data.save();
  return { status: 201, body: { success: true, user: userOf(account), session } };
};

const login: Route = async ({ body, data }) => {
  refuseBannedDevice(data, body.device_hash);
  const account = findAccount(data, textField(body, "username"));
  // An unknown name and a wrong password get the same refusal.
  if (!account || !(await isSecret(textField(body, "password_hash"), account.secret))) {
    throw new RefusedRequest(401, "Invalid username or password");
  }
  // Comes after the password check, so only somebody who knows the password learns of the
  // suspension.
  if (account.suspended) throw new RefusedRequest(403, "ACCOUNT_SUSPENDED");
  const session = openSession(data, account, body.device_hash);
  await data.save();
  return { body: { success: true, user: userOf(account), session } };
};

const changePassword: Route = async ({ body, data }) => {
  const account = accountOf(data, body.token);
  if (!(await isSecret(textField(body, "current_password_hash"), account.secret))) {
    throw new RefusedRequest(403, "INVALID_PASSWORD");
  }
  // Both new fields are read before setPassword starts, so a malformed one leaves the old password
  // in force.
  const salt = textField(body, "new_password_salt", DIGEST);
  await setPassword(account, textField(body, "new_password_hash", DIGEST), salt);
  // The sign-in that made the change stays open; the account's other ones end.
  closeSessions(data, account, body.token);
  await data.save();
  return SUCCESS;
};

/** The earlier ones, as long as they count; after that they begin anew. */
const guessesBy = (until: number, earlier?: Guesses): Guesses =>
  earlier && earlier.until > Date.now() ? earlier : { count: 0, until };

/** The answer is the same whether or not there is such an account. */
const requestReset: Route = async ({ body, data }) => {
  const email = emailField(body);
  // Padded to six digits and kept as text: 4271 becomes "004271", and the zeros count when the
  // code is compared.
  const code = String(randomInt(1_000_000)).padStart(6, "0");
  // Hashed before the account is looked for, so this slow step is taken for unknown addresses too,
  // and nothing waits between reading the resets and replacing them.
  const secret = await hashSecret(code);
  if (findAccount(data, email)) {
    const resets = data.tables.passwordResets ?? [];
    const earlier = resets.find((one) => one.email === email);
    const expiresAt = Date.now() + RESET_MINUTES * 60_000;
    const reset = { email, secret, expiresAt, guesses: guessesBy(expiresAt, earlier?.guesses) };
    data.tables.passwordResets = [...resets.filter((other) => other !== earlier), reset];
    await data.save();
    // There is no mail here: what the letter would say stands where the server runs.
    console.info(`To ${email}: your code for a new password is ${code}`);
  }
  return SUCCESS;
};

const resetPassword: Route = async ({ body, data }) => {
  const email = emailField(body);
  const reset = data.tables.passwordResets?.find((one) => one.email === email);
  const account = findAccount(data, email);
  if (!reset || !account || reset.expiresAt < Date.now()) {
    throw new RefusedRequest(400, "invalid_or_expired");
  }
  reset.guesses = guessesBy(reset.expiresAt, reset.guesses);
  // Counted and saved before the code is compared, so guesses sent at the same time each count.
  // The fifth is still compared; the sixth gets 429 even with the right code.
  reset.guesses.count += 1;
  await data.save();
  if (reset.guesses.count > RESET_ATTEMPTS) throw new RefusedRequest(429, "too_many_attempts");
  if (!(await isSecret(textField(body, "code"), reset.secret))) {
    throw new RefusedRequest(400, "invalid_or_expired");
  }
  const salt = textField(body, "password_salt", DIGEST);
  await setPassword(account, textField(body, "password_hash", DIGEST), salt);
  // With the reset gone, the code can't be used again.
  data.tables.passwordResets = data.tables.passwordResets?.filter((other) => other.email !== email);
  // No token is given to spare, so every sign-in of the account ends.
  closeSessions(data, account);
  await data.save();
  return SUCCESS;
};

const renew: Route = async ({ body, data }) => {
  const session = renewSession(data, body.token);
  await data.save();
  // The token and its end stand directly in the body here, not under session as after a login.
  return { body: { success: true, ...session } };
};

/** Only with the password: whoever finds an open journal can't end its account. */
const deleteAccount: Route = async ({ body, data }) => {
  const account = accountOf(data, body.token);
  if (!(await isSecret(textField(body, "password_hash"), account.secret))) {
    throw new RefusedRequest(403, "INVALID_PASSWORD");
  }
  removeAccount(data, account);
  await data.save();
  return SUCCESS;
};

/**
 * The check and lookup routes work without a token, as they serve people who aren't signed in yet.
 * Verify has no answer with valid set to false: a bad token makes accountOf refuse the request.
 */
export const ACCOUNT_ROUTES: Record<string, Route> = {
  "GET /account/check-username/:name": ({ params, data }) => ({
    body: { success: true, available: !findAccount(data, params.name ?? "") },
  }),
  "GET /account/check-email/:email": ({ params, data }) => ({
    body: { success: true, available: !findAccount(data, params.email ?? "") },
  }),
  "GET /account/lookup/:name": ({ params, data }) => {
    const account = findAccount(data, params.name ?? "");
    if (!account) throw new RefusedRequest(404, "Invalid username or password");
    return { body: { success: true, salt: account.salt, hash_version: account.hash_version } };
  },
  "POST /account/register": register,
  "POST /account/login": login,
  "POST /account/verify": ({ body, data }) => ({
    body: { success: true, valid: true, user: userOf(accountOf(data, body.token)) },
  }),
  "POST /account/logout": async ({ body, data }) => {
    // A token that is unknown or has expired closes nothing, and the logout still succeeds.
    closeSession(data, body.token);
    await data.save();
    return SUCCESS;
  },
  "POST /account/renew-session": renew,
  "DELETE /account": deleteAccount,
  "POST /account/change-password": changePassword,
  "POST /account/request-reset": requestReset,
  "POST /account/reset-password": resetPassword,
};
