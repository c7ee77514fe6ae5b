import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { startLocalBackend } from "../../tests/localBackend";
import type { PhoneBridge } from "./contract";
import { level } from "./level";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let bridge: Pick<PhoneBridge, "avatar" | "leaderboard" | "userAccount">;

beforeAll(async () => {
  backend = await startLocalBackend({ avatarCodes: { "OWL-1": { item_type: "outfit", item_id: "owl" } } });
  bridge = {
    ...(await import("./avatar")),
    ...(await import("./leaderboard")),
    ...(await import("./userAccount")),
  };
});
afterAll(() => backend.stop());
beforeEach(() => localStorage.clear());

test("points raise the level, one record for each level crossed", async () => {
  expect(await level.getUserLevel()).toMatchObject({ currentLevel: 1, currentXP: 0, totalXP: 0 });
  expect(await level.addXP(500, 120)).toEqual({
    leveledUp: true,
    oldLevel: 1,
    newLevel: 2,
    currentXP: 118,
    totalXP: 500,
  });
  await level.reset();
  await level.addXP(1100);
  expect(await level.getLevelHistory()).toMatchObject([
    { level: 2, totalXP: 1100 },
    { level: 3, totalXP: 1100 },
  ]);
});

test("damaged points count as none", async () => {
  localStorage.setItem("qb_level", '{"totalXP":"many","totalWordsWritten":1e999,"history":null}');
  expect(await level.addXP(500)).toMatchObject({ oldLevel: 1, newLevel: 2, totalXP: 500 });
  expect(await level.getLevelHistory()).toHaveLength(1);
});

test.each([-5, Number.NaN, Infinity, undefined as never, "12" as never])(
  "%s points change nothing",
  async (points) => {
    await level.addXP(10, 3);
    await level.addXP(points, points);
    expect(await level.getUserLevel()).toMatchObject({ totalXP: 10, totalWordsWritten: 3 });
  },
);

test.each([
  ["accessory", "snowFox", "local_reward", true],
  ["accessory", "pixelBat", undefined, true],
  ["outfit", "snowFox", undefined, false],
  ["accessory", "crown", "quillaby_riddle_reward", false],
  ["outfit", "crown", "shop_purchase", true],
  ["outfit", "crown", "Season 3 Tier 7 reward", true],
  ["outfit", "crown", "Season 3", false],
  ["outfit", "", "shop_purchase", false],
])("%s %s for %s: %s", async (item_type, item_id, reason, granted) => {
  const answer = await bridge.avatar.grantItems([{ item_type, item_id, ...(reason ? { reason } : {}) }]);
  expect(answer).toMatchObject({
    success: true,
    results: [{ item_type, item_id: item_id || "unknown", granted }],
  });
  const { items } = await bridge.avatar.getUnlockedItems();
  expect(items).toHaveLength(granted ? 1 : 0);
});

test("an unlock reaches the account, once on the device and again on the way", async () => {
  await bridge.userAccount.register({ username: "fox", email: "fox@example.org", password: "x" });
  const crown = { item_type: "outfit", item_id: "crown" };
  await bridge.avatar.grantItems([{ ...crown, reason: "shop_purchase" }]);
  await vi.waitFor(async () =>
    expect(await bridge.userAccount.getAvatarUnlocks()).toMatchObject({ items: [crown] }),
  );
  const push = vi.spyOn(bridge.userAccount, "syncAvatarUnlocks");
  await bridge.avatar.grantItems([{ ...crown, reason: "shop_purchase" }]);
  await bridge.avatar.grantItems([{ ...crown, reason: "account_sync" }]);
  expect(push).toHaveBeenCalledTimes(1);
  expect((await bridge.avatar.getUnlockedItems()).items).toHaveLength(1);
  push.mockRestore();
});

test("an avatar code works for one device", async () => {
  expect(await bridge.avatar.redeemCode("nothing")).toEqual({ success: false, error: "Invalid code" });
  expect(await bridge.avatar.redeemCode("owl-1")).toMatchObject({ success: true, data: { item_id: "owl" } });
  expect(await bridge.avatar.getUnlockedItems()).toMatchObject({ items: [{ item_id: "owl" }] });
  localStorage.clear();
  expect(await bridge.avatar.redeemCode("OWL-1")).toEqual({ success: false, error: "Code already used" });
});

test("a device joins the leaderboard, is ranked, hides and leaves", async () => {
  const { leaderboard } = bridge;
  expect(await leaderboard.sync({ xp: 5, achievement_points: 0 })).toEqual({
    success: false,
    error: "Not registered",
  });
  const entry = { username: "Øre Å", country: "DE", xp: 100, achievement_points: 20 };
  expect(await leaderboard.register(entry)).toMatchObject({ success: true, username: "Øre Å" });
  const { userId } = await leaderboard.getLocalData();
  const firstDevice = storedPairs();

  localStorage.clear();
  expect(await leaderboard.register({ ...entry, username: "øre å" })).toEqual({
    success: false,
    error: "Username already taken",
  });
  expect(await leaderboard.getLocalData()).toEqual({});
  expect(await leaderboard.checkUsername("Øre Å")).toMatchObject({ available: false });
  await leaderboard.register({ ...entry, username: "second", country: "FR", xp: 500 });
  localStorage.setItem("qb_leaderboard", JSON.stringify({ userId }));
  expect(await leaderboard.optOut(), "another device's entry").toMatchObject({ success: false });

  localStorage.clear();
  for (const [key, value] of firstDevice) localStorage.setItem(key, value);
  expect(await leaderboard.sync({ xp: 0, achievement_points: 30 })).toEqual({ success: true });
  expect(await leaderboard.getGlobal(10)).toMatchObject({
    entries: [
      { rank: 1, username: "second" },
      { rank: 2, username: "Øre Å", xp: 100, achievement_points: 30, total_score: 130 },
    ],
  });
  expect((await leaderboard.getCountry("DE")).entries).toHaveLength(1);
  expect(await leaderboard.getRanks()).toMatchObject({
    ranks: { global: { rank: 2, total: 2 }, country: { rank: 1, total: 1 } },
  });
  expect(await leaderboard.optOut()).toEqual({ success: true });
  expect((await leaderboard.getGlobal()).entries).toHaveLength(1);
  localStorage.removeItem("qb_leaderboard");
  expect(await leaderboard.checkRegistration()).toMatchObject({ registered: true });
  expect(await leaderboard.getLocalData()).toMatchObject({ userId, optIn: false });
  expect(await leaderboard.deleteAccount()).toEqual({ success: true });
  expect(await leaderboard.getLocalData()).toEqual({});
  expect(await leaderboard.checkRegistration()).toMatchObject({ registered: false });

  // A place that went without this device's doing: its name goes, its id may still be the season's.
  localStorage.setItem("qb_leaderboard", JSON.stringify({ userId, username: "Øre Å" }));
  await leaderboard.checkRegistration();
  expect(await leaderboard.getLocalData()).toEqual({ userId });
});

test("without the service the leaderboard is empty and a name is still suggested", async () => {
  vi.spyOn(globalThis, "fetch").mockRejectedValue(new TypeError("Failed to fetch"));
  const complain = vi.spyOn(console, "error").mockReturnValue();
  expect(await bridge.leaderboard.getGlobal()).toEqual({ entries: [] });
  expect(complain).toHaveBeenCalledWith("[LeaderboardMobile] API error:", "TypeError");
  expect(await bridge.leaderboard.suggestUsername()).toMatch(/^Quillaby\d{4}$/);
  vi.restoreAllMocks();
});

function storedPairs(): [string, string][] {
  return Array.from({ length: localStorage.length }, (_, i) => localStorage.key(i) ?? "").map((key) => [
    key,
    localStorage.getItem(key) ?? "",
  ]);
}
