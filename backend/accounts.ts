import { createHash, randomBytes, randomUUID, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";
import type { BackendData } from "./data";
import { RefusedRequest } from "./route";

export interface Account {
  id: string;
  username: string;
  email: string;
  /** What the pages need to make the password's digest again. */
  salt: string;
  hash_version: "v1" | "v2";
  /** The digest is a key by itself, so it is kept only as a digest of its own. */
  secret: { salt: string; hash: string };
  must_change_password?: boolean;
  /** Set by hand; the account can't be used then. */
  suspended?: boolean;
  createdAt: string;
}

interface Session {
  /** SHA-256 of the token. */
  token: string;
  accountId: string;
  expires_at: string;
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

export function openSession({ tables }: BackendData, { id }: Account): { token: string; expires_at: string } {
  const token = randomBytes(32).toString("hex");
  const expires_at = new Date(Date.now() + SESSION_DAYS * 86_400_000).toISOString();
  const running = (tables.sessions ?? []).filter((session) => !isOver(session));
  tables.sessions = [...running, { token: digest(token), accountId: id, expires_at }];
  return { token, expires_at };
}

/** Ends the account's sessions, all but one when a token is given. */
export function closeSessions({ tables }: BackendData, { id }: Account, except?: string): void {
  const kept = except && digest(except);
  tables.sessions = tables.sessions?.filter(({ accountId, token }) => accountId !== id || token === kept);
}

export function closeSession({ tables }: BackendData, token: unknown): void {
  if (typeof token !== "string") return;
  const ended = digest(token);
  tables.sessions = tables.sessions?.filter((session) => session.token !== ended);
}

/** The account that the token was given to; an unknown or expired token refuses the request. */
export function accountOf({ tables }: BackendData, token: unknown): Account {
  const sought = typeof token === "string" ? digest(token) : undefined;
  const session = tables.sessions?.find((one) => one.token === sought && !isOver(one));
  const account = session && tables.accounts?.find(({ id }) => id === session.accountId);
  if (!account) throw new RefusedRequest(401, "Session expired");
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
