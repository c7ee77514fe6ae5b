import { expect, test } from "vitest";
import type { BackendData, BackendTables } from "./data";
import { findRoute, ROUTES } from "./routes";
import { seasonAt } from "./seasonCalendar";

const registered = (id: string, more = {}) => ({
  id,
  username: `the ${id}`,
  country: "DE",
  xp: 0,
  achievement_points: 0,
  opt_in: true,
  device_hash: id,
  ...more,
});

const season = seasonAt().id;
const player = (identity: string, xp: number) => ({ season, identity, xp, claims: {} });

async function readBoard(tables: BackendTables, asker: string, limit: number) {
  const { route, params } = findRoute(ROUTES, "GET", "/seasons/leaderboard")!;
  const query = new URLSearchParams({ limit: String(limit), user_id: asker });
  const data: BackendData = { tables, save: async () => undefined };
  return (await route({ params, query, headers: {}, token: undefined, body: {}, data })).body;
}

test("a season's board names who has registered, and tells nobody another's identity", async () => {
  const boardFor = (asker: string, limit = 2) => readBoard(tables, asker, limit);
  const tables: BackendTables = {
    leaderboard: [
      registered("owl"),
      registered("fox", { opt_in: false }),
      registered("cat", { banned: true }),
      registered("new place", { season_identity: "left place" }),
    ],
    // An account that took no place itself.
    seasonIdentities: { ada: { identity: "phone", earlier: ["left place"] } },
    seasonPlayers: [
      player("fox", 300),
      player("owl", 500),
      player("cat", 900),
      player("device", 100),
      player("phone", 50),
    ],
  };
  expect(await boardFor("device")).toMatchObject({
    season: { id: season },
    entries: [
      { rank: 1, username: "the owl", country: "DE", xp: 500, user_id: "" },
      { rank: 2, username: "", xp: 300, user_id: "" },
    ],
    me: { rank: 3, xp: 100 },
  });
  expect(await boardFor("left place", 4)).toMatchObject({
    entries: [{}, {}, {}, { rank: 4, username: "the new place", user_id: "left place" }],
  });
  expect(await boardFor("owl")).toMatchObject({ entries: [{ user_id: "owl" }, { user_id: "" }] });
  expect(await boardFor("")).toMatchObject({ me: null });
});

test("however many take part, each costs the board a few looks", async () => {
  const names = Array.from({ length: 500 }, (_, i) => `player ${i}`);
  let looks = 0;
  const watched = (id: string) =>
    Object.defineProperty(registered(id), "id", { enumerable: true, get: () => (looks++, id) });
  const tables = {
    leaderboard: names.map(watched),
    seasonPlayers: names.map((name, i) => player(name, i + 1)),
  };
  expect(await readBoard(tables, "player 0", 1)).toMatchObject({
    entries: [{ username: "the player 499" }],
    me: { rank: 500 },
  });
  expect(looks).toBeLessThan(10 * names.length);
});
