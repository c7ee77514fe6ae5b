import { messageOr } from "#/lib/errorMessage";
import { plainRecord } from "#/lib/plainRecord";
import { readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";
import { readAccount } from "./accountStore";
import { type Answer, askBackend, textOr } from "./askBackend";
import type { LeaderboardBridge, LeaderboardEntry, LeaderboardLocalData } from "./contract/account";
import type { SuccessResult } from "./contract/results";
import { getOrCreateDeviceHash } from "./deviceHash";

const LEADERBOARD_KEY = "qb_leaderboard";

interface StoredRegistration extends LeaderboardLocalData {
  /** The account that was signed in when the service told of the place. */
  account?: number | string | undefined;
}

/** Whoever signs in next doesn't go by the last one's name. Season points may still be booked under the place's id. */
function readRegistration(): LeaderboardLocalData {
  const stored = readStoredJson<unknown>(LEADERBOARD_KEY, null);
  const { account, ...place } = plainRecord<StoredRegistration>(stored);
  if (account === readAccount().user_id) return place;
  return place.userId === undefined ? {} : { userId: place.userId };
}

const keepRegistration = (place: LeaderboardLocalData) =>
  writeStoredJson(LEADERBOARD_KEY, { ...place, account: readAccount().user_id } satisfies StoredRegistration);

const ask = (method: "GET" | "POST" | "PUT" | "DELETE", path: string, body?: Answer) =>
  askBackend(method, path, {
    headers: { "X-Hardware-Hash": getOrCreateDeviceHash() },
    logAs: "[LeaderboardMobile] API error:",
    ...(body ? { body } : {}),
  });

/** Changes this device's own entry; without one there is nothing to ask. */
async function askForEntry(
  method: "PUT" | "DELETE",
  path: string,
  keep: (entry: LeaderboardLocalData) => void,
): Promise<SuccessResult> {
  const entry = readRegistration();
  if (!entry.userId) return { success: false, error: "Not registered" };
  const asked = await ask(method, `${path}/${encodeURIComponent(entry.userId)}`, {
    device_hash: getOrCreateDeviceHash(),
  });
  if (!asked.success) return asked;
  keep(entry);
  return { success: true };
}

async function readTable(path: string, limit?: number): Promise<{ entries: LeaderboardEntry[] }> {
  const asked = await ask("GET", limit === undefined ? path : `${path}?limit=${limit}`);
  return asked.success ? (asked.data as { entries: LeaderboardEntry[] }) : { entries: [] };
}

type Points = { xp: number; achievement_points: number };

/** Books the points under the signed-in account, whose entry may have been made on another device. */
async function syncAccount(points: Points, token: string): Promise<SuccessResult> {
  try {
    const headers = { "X-Device-Hash": getOrCreateDeviceHash() };
    const { body } = await requestBackend("PUT", "/account/sync", { token, headers, body: points });
    if (body?.success !== true) return { success: false, error: textOr(body?.error, "Network error") };
    const { leaderboard_id: userId } = body;
    if (userId) keepRegistration({ ...readRegistration(), userId: userId as string });
    return { success: true };
  } catch (error) {
    return { success: false, error: messageOr(error, "Network error") };
  }
}

export const leaderboard: LeaderboardBridge = {
  getDeviceHash: async () => getOrCreateDeviceHash(),

  checkRegistration: async (accountId) => {
    const { user_id: signedIn } = readAccount();
    // Asked about the device alone, the service tells of a place that another account took here, and of none that
    // this one took elsewhere.
    const account = accountId || signedIn;
    const query = account ? `?user_account_id=${encodeURIComponent(account)}` : "";
    const { userId: before } = readRegistration();
    const asked = await ask("GET", `/user/${getOrCreateDeviceHash()}${query}`);
    if (!asked.success) return { registered: false, error: asked.error ?? "No answer" };
    const found = asked.data as Awaited<ReturnType<LeaderboardBridge["checkRegistration"]>>;
    // Somebody else has signed in meanwhile: it isn't about them.
    if (readAccount().user_id !== signedIn) return found;
    if (found.registered && found.user) {
      const { id: userId, username, country, opt_in: optIn } = found.user;
      keepRegistration({ userId, username, country, optIn });
    } else if (before && found.registered === false && readRegistration().userId === before) {
      // The place is gone, and its name with it. Season points may still be booked under its id.
      keepRegistration({ userId: before });
    }
    return found;
  },

  suggestUsername: async () => {
    const asked = await ask("GET", "/suggest-username");
    return textOr(asked.data?.username, `Quillaby${1000 + Math.floor(Math.random() * 9000)}`);
  },

  checkUsername: async (name) => {
    const asked = await ask("GET", `/check-username/${encodeURIComponent(name)}`);
    return asked.success
      ? (asked.data as { available: boolean })
      : { available: false, error: asked.error ?? "No answer" };
  },

  register: async (entry) => {
    const asked = await ask("POST", "/register", { ...entry, device_hash: getOrCreateDeviceHash() });
    if (!asked.success) return { success: false, ...(asked.error ? { error: asked.error } : {}) };
    const made = asked.data as { id: string; username: string; country: string };
    keepRegistration({ userId: made.id, username: made.username, country: made.country, optIn: true });
    return { ...made, success: true };
  },

  sync: async ({ authToken, xp, achievement_points }) => {
    const points = { xp, achievement_points };
    if (authToken) return syncAccount(points, authToken);
    const { userId: id } = readRegistration();
    if (!id) return { success: false, error: "Not registered" };
    const asked = await ask("PUT", "/sync", { id, device_hash: getOrCreateDeviceHash(), ...points });
    return asked.success ? { success: true } : asked;
  },

  getGlobal: (limit) => readTable("/leaderboard/global", limit),
  getCountry: (country, limit) => readTable(`/leaderboard/country/${encodeURIComponent(country)}`, limit),

  getRanks: async () => {
    const { userId } = readRegistration();
    return userId ? ((await ask("GET", `/rank/${encodeURIComponent(userId)}`)).data ?? null) : null;
  },

  optOut: () => askForEntry("PUT", "/opt-out", (entry) => keepRegistration({ ...entry, optIn: false })),
  optIn: () => askForEntry("PUT", "/opt-in", (entry) => keepRegistration({ ...entry, optIn: true })),

  getLocalData: async () => readRegistration(),

  deleteAccount: () => askForEntry("DELETE", "/user", () => removeStored(LEADERBOARD_KEY)),
};
