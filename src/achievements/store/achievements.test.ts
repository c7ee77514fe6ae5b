/*
 * Runs the whole store against a window.api held in memory, from opening through loading to
 * unlocking and closing. The variables below are what that api and the store read, and beforeEach
 * resets them. Since open returns while the list is still being read, a test can act before or
 * after loading by placing its calls around pass(0). Results are compared in three places: in
 * memory, in local storage and in the settings.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { onNamedEvent, sendWindowEvent } from "#/lib/events";
import type { SettingsRecord, UnlockedAchievement } from "#/settings/record";
import { ACHIEVEMENT_DEFINITIONS } from "../catalogue/catalogue";
import { createAchievements } from "./achievements";

let settings: SettingsRecord;
let canRead: boolean;
let isMinimal: boolean;
/**
 * Set by open, so that afterEach ends the intervals and listeners of whichever journal was opened
 * last.
 */
let close: () => void;
const addXP = vi.fn().mockResolvedValue({});
const record = (achievementId: string): UnlockedAchievement => ({ achievementId, unlockedAt: "2026-01-01" });
const idsOf = (list: readonly UnlockedAchievement[] = []) => list.map(({ achievementId }) => achievementId);
const local = () => idsOf(JSON.parse(localStorage.getItem("unlockedAchievements") ?? "[]") as []);

/** An open journal whose list is still being read. */
function open() {
  const achievements = createAchievements(() => isMinimal);
  close = achievements.open();
  return { ...achievements, ids: () => idsOf(achievements.get().unlocked) };
}
/**
 * Even pass(0) is useful: it lets pending promises settle, such as the reading of the list.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  // Months count from 0, so this is noon on 4 May, a moment at which the calendar adds nothing to
  // the exact lists expected below.
  vi.useFakeTimers({ now: new Date(2026, 4, 4, 12) });
  vi.stubGlobal("document", { body: { classList: { contains: () => true } } });
  vi.spyOn(console, "info").mockReturnValue();
  localStorage.clear();
  settings = {};
  canRead = true;
  isMinimal = false;
  addXP.mockClear();
  window.api = {
    settings: {
      get: async () => {
        if (!canRead) throw new Error("not now");
        // Copies on the way out and in, so a change to an object in memory can't pass for a saved
        // one.
        return structuredClone(settings);
      },
      set: async (next: SettingsRecord) => {
        settings = structuredClone(next);
        return true;
      },
    },
    db: { getAllEntries: async () => [] },
    level: { getUserLevel: async () => ({ currentLevel: 1, totalXP: 0 }), addXP },
    userAccount: { syncAchievements: async () => ({ success: false, error: "Not logged in" }) },
  } as unknown as Bridge;
});
afterEach(() => {
  close();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("50 unlocks at once, some before the list is there: each is kept once, and the collector's comes along", async () => {
  settings = { userName: "Ada", unlockedAchievements: [record("first_entry")] };
  const fifty = ACHIEVEMENT_DEFINITIONS.slice(0, 50).map(({ id }) => id);
  const { operations, ids, get } = open();
  // These 25 wait for the list. The stored first_entry is among them and must not be unlocked
  // again.
  for (const id of fifty.slice(0, 25)) operations.unlockAchievement(id);
  await pass(0);
  for (const id of fifty) operations.unlockAchievement(id);
  operations.unlockAchievement("no_such_thing");
  // No collector_1000 yet: the points are counted 100 ms after an unlock. 49 such timers are
  // running, and only one of them may add it.
  expect(ids()).toEqual(fifty);
  await pass(100);

  const all = [...fifty, "collector_1000"];
  expect(ids()).toEqual(all);
  // Everything but first_entry, which was already stored.
  expect(get().fresh.map(({ id }) => id)).toEqual(all.slice(1));
  expect(local()).toEqual(all);
  expect(settings.userName).toBe("Ada");
  expect(idsOf(settings.unlockedAchievements)).toEqual(all);

  // The second store knows only what the first one saved, so nothing may be new to it.
  close();
  const again = open();
  await pass(0);
  for (const id of fifty) again.operations.unlockAchievement(id);
  expect(again.ids()).toEqual(all);
  expect(again.get().fresh).toEqual([]);
});

// The settings come first and local storage adds what they lack. In the first case the repeated
// first_entry and the unknown "gone" drop out, and level_10 is appended.
test.each([
  [
    "both copies together, cleaned",
    ["first_entry", "level_5", "first_entry", "gone"],
    ["level_10", "level_5"],
    ["first_entry", "level_5", "level_10"],
  ],
  ["the local copy alone", [], ["first_entry"], ["first_entry"]],
  ["neither", undefined, [], []],
])("loads the list: %s", async (_name, inSettings, inStorage, expected) => {
  settings = inSettings ? { unlockedAchievements: inSettings.map(record) } : {};
  localStorage.setItem("unlockedAchievements", JSON.stringify(inStorage.map(record)));
  const { ids } = open();
  await pass(0);
  expect(ids()).toEqual(expected);
  expect(local()).toEqual(expected);
  expect(idsOf(settings.unlockedAchievements)).toEqual(expected);
});

test("a list that couldn't be read is never written over", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  settings = { unlockedAchievements: [record("entries_10")] };
  canRead = false;
  const { operations, ids } = open();
  await pass(0);
  // Reading the settings still fails, so this unlock is kept in local storage alone.
  operations.unlockAchievement("first_entry");
  await pass(0);
  expect(local()).toEqual(["first_entry"]);
  canRead = true;
  operations.unlockAchievement("level_5");
  await pass(0);
  // The next change merges all three. They are sorted because the record from the settings comes
  // in last.
  expect(idsOf(settings.unlockedAchievements).sort()).toEqual(["entries_10", "first_entry", "level_5"]);
  expect(ids()).toContain("entries_10");
});

test("records from elsewhere come quietly, in minimal mode too, where nothing new is unlocked", async () => {
  isMinimal = true;
  const { operations, ids, get } = open();
  // Arrives before the list is loaded and has to wait; the second pull below is taken over at
  // once.
  sendWindowEvent("quillaby:achievements-pull", [record("first_entry"), record("travel_500km")]);
  operations.unlockAchievement("level_5");
  await pass(0);
  sendWindowEvent("quillaby:achievements-pull", [record("first_entry"), record("gone"), record("level_10")]);
  expect(ids()).toEqual(["first_entry", "travel_500km", "level_10"]);
  expect(get().fresh).toEqual([]);
  expect(addXP).not.toHaveBeenCalled();
});

test("the detective's hat leaves a picture of one's own", async () => {
  settings.avatarUrl = "data:image/png;base64,AAAA";
  const { operations } = open();
  await pass(0);
  operations.unlockAchievement("avatar_clicker");
  await pass(0);
  expect(idsOf(settings.unlockedAchievements)).toEqual(["avatar_clicker"]);
  expect(settings.avatarUrl).toBe("data:image/png;base64,AAAA");
});

test("some achievements bring more than points", async () => {
  const heard: string[] = [];
  const names = ["snake_1000:unlocked", "first_snake:unlocked", "avatar:updated"];
  const stops = names.map((name) => onNamedEvent(name, () => heard.push(name)));
  const { operations } = open();
  await pass(0);
  sendWindowEvent("achievement:unlock", { achievementId: "avatar_clicker" });
  for (const id of ["travel_500km", "countries_5", "first_snake", "snake_1000"])
    operations.unlockAchievement(id);
  await pass(0);
  // Only travel_500km books points here; countries_5 brings none by this way.
  expect(addXP.mock.calls).toEqual([[250, 0]]);
  // first_snake is unlocked without an event of its own. Sorting is needed because the avatar's
  // event follows a settings write.
  expect(heard.sort()).toEqual(["avatar:updated", "snake_1000:unlocked"]);
  expect(settings.avatarUrl).toBe("avatar-detective");
  expect(idsOf(settings.unlockedAchievements)).toHaveLength(5);
  stops.forEach((stop) => stop());
});
