import { createHash, randomBytes, randomUUID, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";
import type { BackendData } from "./data";
import { RefusedRequest } from "./route";
import { forgetSeasons } from "./seasonPlayers";

export interface Account {
  id: string;
  username: string;
  email: string;
  /** What the pages need to make the password's digest again. */
  salt: string;
  hash_version: "v1" | "v2";
  /** The digest is a key by itself, so it is kept only as a digest of its own. */
  secret: { salt: string; hash: string };
  /** Set by hand: the password is a temporary one, to be replaced at the next sign-in. */
  must_change_password?: boolean;
  /** Who this is for Apple, once linked. */
  apple_id?: string;
  /** Set by hand; the account can't be used then. */
  suspended?: boolean;
  createdAt: string;
}

interface Session {
  /** SHA-256 of the token. */
  token: string;
  accountId: string;
  expires_at: string;
  /** One for all tokens of a sign-in: the first one and those that renewed it. */
  signIn?: string;
  /** Where it was opened. */
  device?: string;
}

declare module "./data" {
  interface BackendTables {
    accounts?: Account[];
    sessions?: Session[];
    /** Device hashes, entered by hand. */
    bannedDevices?: string[];
  }
}

const SESSION_DAYS = 30;

const slowHash = promisify<string, string, number, Buffer>(scrypt);
const digest = (text: string) => createHash("sha256").update(text).digest("hex");

export async function hashSecret(passwordHash: string): Promise<Account["secret"]> {
  const salt = randomBytes(16).toString("hex");
  return { salt, hash: (await slowHash(passwordHash, salt, 32)).toString("hex") };
}

export async function isSecret(passwordHash: string, { salt, hash }: Account["secret"]): Promise<boolean> {
  return timingSafeEqual(await slowHash(passwordHash, salt, 32), Buffer.from(hash, "hex"));
}

/** By name or e-mail address: people sign in with either. */
export function findAccount({ tables }: BackendData, name: string): Account | undefined {
  const sought = name.toLowerCase().trim();
  return tables.accounts?.find(({ username, email }) => username === sought || email === sought);
}

export const refuseBannedDevice = ({ tables }: BackendData, device: unknown): void => {
  if (tables.bannedDevices?.includes(device as string)) throw new RefusedRequest(403, "DEVICE_BANNED");
};

const isOver = ({ expires_at }: Session) => expires_at <= new Date().toISOString();

interface SessionToken {
  token: string;
  expires_at: string;
}

function addSession({ tables }: BackendData, session: Pick<Session, "accountId" | "signIn" | "device">) {
  const token = randomBytes(32).toString("hex");
  const expires_at = new Date(Date.now() + SESSION_DAYS * 86_400_000).toISOString();
  const running = (tables.sessions ?? []).filter((one) => !isOver(one));
  tables.sessions = [...running, { ...session, token: digest(token), expires_at }];
  return { token, expires_at };
}

export function openSession(data: BackendData, { id }: Account, device?: unknown): SessionToken {
  const opened = { accountId: id, signIn: randomUUID() };
  return addSession(data, typeof device === "string" ? { ...opened, device } : opened);
}

const sessionOf = ({ tables }: BackendData, token: unknown): Session | undefined => {
  if (typeof token !== "string") return undefined;
  const sought = digest(token);
  return tables.sessions?.find((session) => session.token === sought && !isOver(session));
};

const areOfOneSignIn = (one: Session, other: Session) =>
  one === other || (one.signIn !== undefined && one.signIn === other.signIn);

/** A new token for one that works; the old one works on until its own end, for what is under way with it. */
export function renewSession(data: BackendData, token: unknown): SessionToken {
  const { id } = accountOf(data, token);
  const old = sessionOf(data, token)!;
  old.signIn ??= randomUUID();
  const { signIn, device } = old;
  return addSession(data, { accountId: id, signIn, ...(device === undefined ? {} : { device }) });
}

/** Ends the account's sessions, all but one sign-in when its token is given. */
export function closeSessions(data: BackendData, { id }: Account, except?: unknown): void {
  const kept = sessionOf(data, except);
  data.tables.sessions = data.tables.sessions?.filter(
    (session) => session.accountId !== id || (kept !== undefined && areOfOneSignIn(session, kept)),
  );
}

/** Ends a sign-in with every token that it ever had. */
export function closeSession(data: BackendData, token: unknown): void {
  const ended = sessionOf(data, token);
  if (!ended) return;
  data.tables.sessions = data.tables.sessions?.filter((session) => !areOfOneSignIn(session, ended));
}

/** The account that the token was given to; an unknown or expired token refuses the request. */
export function accountOf(data: BackendData, token: unknown): Account {
  const session = sessionOf(data, token);
  const account = session && data.tables.accounts?.find(({ id }) => id === session.accountId);
  if (!account) throw new RefusedRequest(401, "Session expired");
  refuseBannedDevice(data, session.device);
  if (account.suspended) throw new RefusedRequest(403, "ACCOUNT_SUSPENDED");
  return account;
}

/** What the pages may know of an account. */
export const userOf = ({ id, username, email, must_change_password = false }: Account) => ({
  id,
  username,
  email,
  must_change_password,
});

export function createAccount({ tables }: BackendData, account: Omit<Account, "id" | "createdAt">): Account {
  const made = { ...account, id: randomUUID(), createdAt: new Date().toISOString() };
  tables.accounts = [...(tables.accounts ?? []), made];
  return made;
}

/** With the account goes all that it kept: sessions, progress, seasons, purse and its place on the board. */
export function removeAccount(data: BackendData, { id, email }: Account): void {
  const { tables } = data;
  forgetSeasons(data, id);
  tables.accounts = tables.accounts?.filter((account) => account.id !== id);
  tables.sessions = tables.sessions?.filter(({ accountId }) => accountId !== id);
  tables.passwordResets = tables.passwordResets?.filter((reset) => reset.email !== email);
  tables.leaderboard = tables.leaderboard?.filter(({ account_id }) => account_id !== id);
  delete tables.progress?.[id];
  delete tables.purses?.[id];
  delete tables.quests?.[id];
  // Others have voted on its wishes: they stay, and nothing in them leads back to somebody.
  for (const wish of tables.wishes ?? []) {
    if (wish.user_account_id !== id) continue;
    wish.submitted_by_username = "";
    delete wish.user_account_id;
    delete wish.email;
  }
}
