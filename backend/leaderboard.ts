import { randomInt, randomUUID } from "node:crypto";
import { accountOf } from "./accounts";
import type { BackendData } from "./data";
import { pointsField, RefusedRequest, type Route, SUCCESS, textField } from "./route";

export interface RankedEntry {
  id: string;
  username: string;
  country: string;
  xp: number;
  achievement_points: number;
  /** Listed in the public tables. */
  opt_in: boolean;
  /** The device that made the entry and may change it. */
  device_hash: string;
  /** The account it is tied to. */
  account_id?: string;
  /** Whose season points it names, when they are older than the place: told to nobody, as every identity. */
  season_identity?: string;
  /** Set by hand. */
  banned?: boolean;
  ban_reason?: string;
}

declare module "./data" {
  interface BackendTables {
    leaderboard?: RankedEntry[];
  }
}

export const BOARD_NAME = /^[\p{L}\p{N}_. -]{3,20}$/u;
export const COUNTRY = /^[A-Z]{2}$/;

export const isNameTaken = ({ tables }: BackendData, name: string): boolean =>
  (tables.leaderboard ?? []).some(({ username }) => username.toLowerCase() === name.toLowerCase());

export function freeName(data: BackendData, like = "Quillaby"): string {
  for (;;) {
    const name = `${like.slice(0, 16)}${randomInt(1000, 10_000)}`;
    if (!isNameTaken(data, name)) return name;
  }
}

const score = ({ xp, achievement_points }: RankedEntry) => xp + achievement_points;

/** Everybody who is listed, the best first. */
const ranked = ({ tables }: BackendData, country?: string): RankedEntry[] =>
  (tables.leaderboard ?? [])
    .filter((entry) => entry.opt_in && !entry.banned && (!country || entry.country === country))
    .sort((a, b) => score(b) - score(a));

const table: Route = ({ data, params, query }) => {
  const limit = Math.min(Number(query.get("limit")) || 100, 500);
  const entries = ranked(data, params.country)
    .slice(0, Math.max(0, limit))
    .map((entry, i) => ({
      rank: i + 1,
      username: entry.username,
      country: entry.country,
      xp: entry.xp,
      achievement_points: entry.achievement_points,
      total_score: score(entry),
    }));
  return { body: { success: true, entries } };
};

/** The entry of the path's id, for the device that made it. */
function ownEntry({ data, params, body }: Parameters<Route>[0], id = params.id): RankedEntry {
  const entry = data.tables.leaderboard?.find((one) => one.id === id);
  if (!entry) throw new RefusedRequest(404, "Not registered");
  if (entry.device_hash !== body.device_hash) throw new RefusedRequest(403, "Not allowed");
  return entry;
}

/** Points only grow: a device that has just been set up knows none yet. */
export function bookPoints(entry: RankedEntry, body: Record<string, unknown>): void {
  entry.xp = Math.max(entry.xp, pointsField(body, "xp"));
  entry.achievement_points = Math.max(entry.achievement_points, pointsField(body, "achievement_points"));
}

const changingOwn =
  (change: (entry: RankedEntry) => void): Route =>
  async (request) => {
    change(ownEntry(request));
    await request.data.save();
    return SUCCESS;
  };

export const LEADERBOARD_ROUTES: Record<string, Route> = {
  "GET /user/:device": ({ data, params, query }) => {
    const account = query.get("user_account_id");
    const found =
      data.tables.leaderboard?.find((entry) => account && entry.account_id === account) ??
      data.tables.leaderboard?.find(
        // A place that another account took from this device isn't the asker's.
        (entry) => entry.device_hash === params.device && !(account && entry.account_id),
      );
    if (!found) return { body: { success: true, registered: false } };
    const { id, username, country, opt_in } = found;
    return { body: { success: true, registered: true, user: { id, username, country, opt_in } } };
  },

  "GET /suggest-username": ({ data }) => ({ body: { success: true, username: freeName(data) } }),

  "GET /check-username/:name": ({ data, params: { name = "" } }) => {
    const available = BOARD_NAME.test(name) && !isNameTaken(data, name);
    return { body: { success: true, available, ...(available ? {} : { suggestion: freeName(data, name) }) } };
  },

  "POST /register": async ({ body, data }) => {
    const username = textField(body, "username", BOARD_NAME).trim();
    const country = textField(body, "country", COUNTRY);
    const device_hash = textField(body, "device_hash");
    if (isNameTaken(data, username)) throw new RefusedRequest(409, "Username already taken");
    const entries = data.tables.leaderboard ?? [];
    if (entries.some((entry) => entry.device_hash === device_hash)) {
      throw new RefusedRequest(409, "This device is already registered");
    }
    const { season_identity } = body;
    const entry = {
      id: randomUUID(),
      username,
      country,
      device_hash,
      opt_in: true,
      ...(typeof season_identity === "string" ? { season_identity } : {}),
    };
    const points = {
      xp: pointsField(body, "xp"),
      achievement_points: pointsField(body, "achievement_points"),
    };
    data.tables.leaderboard = [...entries, { ...entry, ...points }];
    await data.save();
    return { status: 201, body: { success: true, id: entry.id, username, country } };
  },

  "PUT /sync": async (request) => {
    bookPoints(ownEntry(request, textField(request.body, "id")), request.body);
    await request.data.save();
    return SUCCESS;
  },

  "PUT /account/sync": async ({ token, body, data }) => {
    const { id } = accountOf(data, token);
    const entry = data.tables.leaderboard?.find(({ account_id }) => account_id === id);
    if (!entry) throw new RefusedRequest(404, "Not registered");
    bookPoints(entry, body);
    await data.save();
    return { body: { success: true, leaderboard_id: entry.id } };
  },

  "GET /leaderboard/global": table,
  "GET /leaderboard/country/:country": table,

  "GET /rank/:id": ({ data, params }) => {
    const entry = data.tables.leaderboard?.find(({ id }) => id === params.id);
    if (!entry) throw new RefusedRequest(404, "Not registered");
    const { username, country, banned = false, ban_reason } = entry;
    const place = (all: RankedEntry[]) => ({ rank: all.indexOf(entry) + 1, total: all.length });
    const ranks = entry.opt_in &&
      !banned && {
        global: place(ranked(data)),
        country: place(ranked(data, country)),
      };
    const user = { username, country, banned, ban_reason, total_score: score(entry) };
    return { body: { success: true, user, ...(ranks ? { ranks } : {}) } };
  },

  "PUT /opt-out/:id": changingOwn((entry) => {
    entry.opt_in = false;
  }),
  "PUT /opt-in/:id": changingOwn((entry) => {
    entry.opt_in = true;
  }),

  "DELETE /user/:id": async (request) => {
    const entry = ownEntry(request);
    const { tables, save } = request.data;
    tables.leaderboard = tables.leaderboard?.filter((other) => other !== entry);
    await save();
    return SUCCESS;
  },
};
