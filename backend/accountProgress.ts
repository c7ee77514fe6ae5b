/*
 * Keeps what an account has gathered, one Progress record by account id, and merges what its
 * devices send. Most routes are wrapped by reading or changing, which turn the token in the body
 * into an account and hand its record to the route; changing also stores the record and saves.
 * Unlocks, achievements and titles only grow, while the profile is replaced whole. The season
 * identity routes go to a table of their own, and the fasting state is looked up by hash without a
 * token.
 */
import { accountOf } from "./accounts";
import { pointsField, RefusedRequest, type Route, SUCCESS, textField } from "./route";
import { adoptIdentity } from "./seasonPlayers";

/**
 * The type and the id together tell one unlock from another; unlocked_at plays no part in that.
 */
interface Unlock {
  item_type: string;
  item_id: string;
  unlocked_at?: string;
}

interface Achievement {
  id: string;
  unlockedAt?: string;
}

/** What an account keeps across its devices, by the account's id. */
interface Progress {
  profile?: unknown;
  unlocks?: Unlock[];
  achievements?: { achievements: Achievement[]; xp: number; titles: unknown[] };
  kestruneHash?: string;
}

declare module "./data" {
  interface BackendTables {
    progress?: Record<string, Progress>;
    /** Codes that the fasting app gave out, with the hash that each stands for. */
    kestruneCodes?: Record<string, string>;
    /** The last day that the fasting app reported, by the same hash. */
    kestruneDays?: Record<string, { date: string; fastedHours: number; steps: number }>;
  }
}

/**
 * What a route returns is spread into the answer beside success; undefined adds nothing.
 */
type ProgressRoute = (
  progress: Progress,
  request: Parameters<Route>[0],
) => Record<string, unknown> | undefined;

/** Hands a route the progress of whoever the token belongs to. */
const reading =
  (route: ProgressRoute): Route =>
  (request) => {
    const { id } = accountOf(request.data, request.body.token);
    // An account that has stored nothing yet reads as an empty record, so each route supplies its
    // own default.
    return { body: { success: true, ...route(request.data.tables.progress?.[id] ?? {}, request) } };
  };

const changing =
  (route: ProgressRoute): Route =>
  async (request) => {
    const { tables, save } = request.data;
    const { id } = accountOf(request.data, request.body.token);
    // The route works on a copy, and a refusal thrown in it leaves the table as it was. The copy
    // is shallow: a route must put new lists in place of the old ones, not push into them.
    const progress = { ...tables.progress?.[id] };
    const answer = route(progress, request);
    tables.progress = { ...tables.progress, [id]: progress };
    await save();
    return { body: { ...SUCCESS.body, ...answer } };
  };

const listField = <T>(body: Record<string, unknown>, name: string): T[] => {
  const list = body[name];
  // A missing list refuses the request; it doesn't count as an empty one.
  if (!Array.isArray(list)) throw new RefusedRequest(400, "Invalid payload");
  return list as T[];
};

/** Both lists together; what both hold stays as it was first. */
function joined<T>(old: T[], more: T[], keyOf: (item: T) => string): T[] {
  // A Map keeps the order of insertion: old [a, b] with more [b, c] gives [a, b, c], and b is the
  // old one.
  const all = new Map(old.map((item) => [keyOf(item), item]));
  for (const item of more) if (!all.has(keyOf(item))) all.set(keyOf(item), item);
  return [...all.values()];
}

/**
 * Shared by all accounts that have none yet. That works because joined builds new lists and leaves
 * its arguments alone.
 */
const NO_ACHIEVEMENTS = { achievements: [], xp: 0, titles: [] };

export const PROGRESS_ROUTES: Record<string, Route> = {
  "PUT /account/profile": changing((progress, { body }) => {
    if (typeof body.profile !== "object" || !body.profile) throw new RefusedRequest(400, "Invalid payload");
    progress.profile = body.profile;
    return undefined;
  }),
  "POST /account/profile/get": reading(({ profile }) => ({ profile: profile ?? null })),

  "PUT /account/avatar-unlocks": changing((progress, { body }) => {
    const sent = listField<Unlock>(body, "items")
      .filter(({ item_type, item_id }) => item_type && item_id)
      .map(({ item_type, item_id, unlocked_at }) => ({ item_type, item_id, unlocked_at }));
    // An unlock that is sent again keeps its first unlocked_at.
    progress.unlocks = joined(progress.unlocks ?? [], sent, (item) => `${item.item_type} ${item.item_id}`);
    return { items: progress.unlocks };
  }),
  "POST /account/avatar-unlocks/get": reading(({ unlocks = [] }) => ({ items: unlocks })),

  "PUT /account/achievements": changing((progress, { body }) => {
    const old = progress.achievements ?? NO_ACHIEVEMENTS;
    const sent = listField<Achievement>(body, "achievements").filter(({ id }) => id);
    // A device that lags behind can't take anything back: with 120 xp stored and 90 sent, 120
    // stays. Titles have no declared shape, so their JSON text is the key, and the same fields in
    // another order make another title.
    progress.achievements = {
      achievements: joined(old.achievements, sent, ({ id }) => id),
      xp: Math.max(old.xp, pointsField(body, "xp")),
      titles: joined(old.titles, listField(body, "titles"), (title) => JSON.stringify(title)),
    };
    return { data: progress.achievements };
  }),
  "POST /account/achievements/get": reading(({ achievements }) => ({ data: achievements ?? null })),

  "POST /account/kestrune-link": changing((progress, { body, data }) => {
    const codes = data.tables.kestruneCodes ?? {};
    const code = textField(body, "code");
    // Looks at own keys only; otherwise a word such as "constructor", which every object inherits,
    // would pass for a code.
    if (!Object.hasOwn(codes, code)) throw new RefusedRequest(400, "invalid_code");
    progress.kestruneHash = codes[code];
    return { kestruneHash: progress.kestruneHash };
  }),
  "POST /account/kestrune-link/get": reading(({ kestruneHash }) => ({ kestruneHash: kestruneHash ?? null })),
  "POST /account/kestrune-link/remove": changing((progress) => {
    delete progress.kestruneHash;
    return undefined;
  }),

  "GET /kestrune/fasting-state": ({ data, query }) => {
    const days = data.tables.kestruneDays ?? {};
    const hash = query.get("hash") ?? "";
    // An unknown hash isn't refused: it gets null for today.
    return { body: { success: true, today: Object.hasOwn(days, hash) ? days[hash] : null } };
  },

  "POST /account/season-identity/get": ({ body, data }) => {
    const { id } = accountOf(data, body.token);
    return { body: { success: true, identity: data.tables.seasonIdentities?.[id]?.identity ?? null } };
  },
  "POST /account/season-identity/adopt": async ({ body, data }) => {
    const { id } = accountOf(data, body.token);
    const local = textField(body, "local_identity");
    const identity = adoptIdentity(data, id, local);
    await data.save();
    // True when the account ends up with another identity than the one this device sent, so the
    // page can tell that it has to switch.
    return { body: { success: true, identity, merged: identity !== local } };
  },
};
