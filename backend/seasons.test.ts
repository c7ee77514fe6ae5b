import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createAccount, openSession, removeAccount } from "./accounts";
import type { BackendData } from "./data";
import { findRoute, ROUTES } from "./routes";
import { findSeason, seasonAt } from "./seasonCalendar";

let data: BackendData;
let tokens: Record<string, string>;
let ids: Record<string, string>;
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 11, 23, 20) });
  data = { tables: {}, save: () => new Promise((resolve) => queueMicrotask(resolve)) };
  tokens = {};
  ids = {};
  for (const username of ["ada", "bob"]) {
    const secret = { salt: "", hash: "" };
    const account = createAccount(data, { username, email: username, salt: "", hash_version: "v2", secret });
    ids[username] = account.id;
    tokens[username] = openSession(data, account).token;
  }
});
afterEach(() => {
  vi.useRealTimers();
});

async function ask(method: string, address: string, body: Record<string, unknown> = {}, token?: string) {
  const { pathname, searchParams: query } = new URL(address, "http://localhost");
  const { route, params } = findRoute(ROUTES, method, pathname)!;
  return (await route({ params, query, headers: {}, token, body, data })).body;
}
const join = (user_id: string) =>
  ask("POST", "/seasons/opt-in", { season_id: seasonAt().id, user_id, device_hash: null });
const addXp = (user_id: string, xp_amount: number) => ask("POST", "/seasons/add-xp", { user_id, xp_amount });
const progress = async (user_id: string) => (await ask("GET", `/seasons/progress/${user_id}`)).participation;
const claim = (user_id: string, tier_number: number, more: Record<string, unknown> = {}) =>
  ask("POST", "/seasons/claim-reward", { user_id, season_id: seasonAt().id, tier_number, ...more });
const adopt = async (user: string, local_identity: string) =>
  (await ask("POST", "/account/season-identity/adopt", { token: tokens[user], local_identity })).identity;
const balance = async (user: string) => (await ask("GET", "/shop/balance", {}, tokens[user])).balance;

test("one season follows the other, and each lasts through its last day", () => {
  const lastDays = {
    "winter-2025": "2026-02-28",
    "spring-2026": "2026-05-31",
    "summer-2026": "2026-08-31",
    "autumn-2026": "2026-11-30",
    "winter-2027": "2028-02-29",
  };
  for (const [id, day] of Object.entries(lastDays)) {
    const season = findSeason(id)!;
    expect(season.end_date).toBe(`${day}T23:59:59.999`);
    const end = Date.parse(season.end_date);
    expect(seasonAt(new Date(end))).toEqual(season);
    expect(Date.parse(seasonAt(new Date(end + 1)).start_date)).toBe(end + 1);
  }
  expect(["winter", "winter-x", "monsoon-2026", ""].map(findSeason)).toEqual(Array(4).fill(undefined));
});

test("points count double for who takes part, and a tier pays once", async () => {
  expect(await addXp("phone", 500)).toMatchObject({ success: false, noParticipation: true });
  await join("phone");
  await join("phone");
  // More than can be summed up is no number of points.
  await addXp("phone", 1e308);
  expect(await addXp("phone", 499)).toMatchObject({ current_xp: 998, current_tier: 1, previous_tier: 0 });
  expect(await claim("phone", 2)).toMatchObject({ success: false, error: "not_reached" });
  await addXp("phone", 1);
  const answers = await Promise.all([claim("phone", 2), claim("phone", 2)]);
  expect(answers).toEqual([
    { success: true, reward: { type: "xp", xp: 100 } },
    { success: false, error: "already_claimed", reward_type: "xp", reward_amount: 100 },
  ]);
  expect(await progress("phone")).toMatchObject({ tier_1_claimed: 0, tier_2_claimed: 1, current_tier: 2 });
});

test("Quillets need an account, and a claim whose answer got lost is answered again but paid once", async () => {
  await join("phone");
  await addXp("phone", 125);
  expect(await claim("phone", 1)).toMatchObject({ error: "login_required" });
  const sent = { user_account_id: ids.ada, claim_id: "1" };
  const paid = { success: true, reward: { type: "quillets", quillets: 20, credited: true } };
  expect(await claim("phone", 1, sent)).toEqual(paid);
  expect(await claim("phone", 1, sent)).toEqual(paid);
  expect(await claim("phone", 1, { ...sent, claim_id: "2" })).toMatchObject({ error: "already_claimed" });
  expect(await balance("ada")).toBe(20);
});

test("an account has one identity on all its devices, and never another account's", async () => {
  for (const device of ["phone", "tablet"]) {
    await join(device);
    await addXp(device, 250);
  }
  await claim("tablet", 1, { user_account_id: ids.ada });
  expect(await adopt("ada", "phone")).toBe("phone");
  expect(await adopt("ada", "tablet")).toBe("phone");
  expect(await progress("phone")).toMatchObject({ current_xp: 1000, tier_1_claimed: 1 });
  // A window that hasn't heard of it yet goes on under the old name.
  await addXp("tablet", 5);
  expect(await progress("phone")).toMatchObject({ current_xp: 1010 });

  const own = await adopt("bob", "phone");
  expect(own).not.toBe("phone");
  expect([await adopt("bob", "tablet"), await adopt("bob", String(own))]).toEqual([own, own]);
  expect(await progress(String(own))).toBeNull();
  expect(await claim("phone", 2, { user_account_id: ids.bob })).toMatchObject({ error: "other_account" });

  removeAccount(data, data.tables.accounts![0]!);
  expect(await progress("phone")).toBeNull();
});

test("a season that is over leaves titles and the first three places", async () => {
  const xp = { banned: 9000, a: 7000, b: 1300, c: 20, d: 10, e: 0 };
  const entry = {
    username: "Eve",
    country: "DE",
    xp: 0,
    achievement_points: 0,
    opt_in: true,
    device_hash: "",
  };
  data.tables.leaderboard = [{ ...entry, id: "banned", banned: true }];
  for (const [identity, points] of Object.entries(xp)) {
    await join(identity);
    await addXp(identity, points);
  }
  const read = async (user_id: string) => [
    (await ask("POST", "/seasons/podium-status", { user_id })).podiums,
    (await ask("GET", `/seasons/earned-titles/${user_id}`)).titles,
  ];
  vi.setSystemTime(new Date(2027, 1, 28, 23, 59, 59, 999));
  expect(await read("a")).toEqual([[], []]);
  expect(await claim("b", 2)).toMatchObject({ success: true });
  vi.setSystemTime(new Date(2027, 2, 1));
  expect(await progress("a")).toBeNull();
  expect(await read("a")).toMatchObject([
    [{ rank: 1, season_id: "winter-2026", name_de: "Winterlicht 2026" }],
    [{ earned_title_key: "final", title_final_en: "Winter Star 2026" }],
  ]);
  expect(await read("b")).toMatchObject([[{ rank: 2 }], [{ earned_title_key: "mid" }]]);
  expect(await read("c")).toMatchObject([[{ rank: 3 }], []]);
  expect([await read("d"), await read("e")]).toEqual([
    [[], []],
    [[], []],
  ]);
});

test("a quest counts within its period and pays once in it", async () => {
  const write = () => ask("POST", "/quests/track", { actionType: "entry" }, tokens.ada);
  const pay = (questId: string) => ask("POST", "/quests/claim", { questId }, tokens.ada);
  const counts = async () => {
    const { progress, hasClaimable } = await ask("GET", "/quests?lang=it", {}, tokens.ada);
    return [(progress as { currentCount: number }[]).map(({ currentCount }) => currentCount), hasClaimable];
  };
  expect(await pay("daily_entry")).toMatchObject({ success: false, error: "not_complete" });
  await write();
  expect(await counts()).toEqual([[1, 1, 1, 0], true]);
  expect(await Promise.all([pay("daily_entry"), pay("daily_entry")])).toEqual([
    { success: true, amountEarned: 5, newBalance: 5 },
    { success: false, error: "already_claimed" },
  ]);
  // 23 December is a Wednesday.
  vi.setSystemTime(new Date(2026, 11, 26, 23));
  expect(await counts()).toEqual([[0, 1, 1, 0], false]);
  vi.setSystemTime(new Date(2026, 11, 27));
  expect(await counts()).toEqual([[0, 0, 1, 0], false]);
  vi.setSystemTime(new Date(2027, 0, 1));
  expect(await counts()).toEqual([[0, 0, 0, 0], false]);
  await write();
  expect(await pay("daily_entry")).toMatchObject({ newBalance: 10 });
});

test("writing pays once a day", async () => {
  const pay = (rewardId: string) =>
    ask("POST", "/shop/claim-reward", { rewardType: "entry", rewardId }, tokens.ada);
  expect(await pay("daily_entry")).toMatchObject({ success: true, amountEarned: 5 });
  expect(await pay("daily_entry")).toMatchObject({ success: false, error: "already_claimed" });
  expect(await pay("quillaby_entry")).toMatchObject({ success: true, newBalance: 10 });
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1));
  expect(await pay("daily_entry")).toMatchObject({ newBalance: 15 });
  expect(await pay("toString")).toMatchObject({ error: "reward_not_found" });
});
