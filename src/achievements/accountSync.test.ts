import { beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { onWindowEvent } from "#/lib/events";
import { AchievementAccountSync } from "./accountSync";

const ON_ACCOUNT = { achievements: [{ id: "level_5", unlockedAt: "2026-01-01" }, { id: "" }], xp: 5000 };
let totalXP: number;
const addXP = vi.fn(async (points: number) => (totalXP += points));
const syncAchievements = vi.fn();

beforeEach(() => {
  totalXP = 3000;
  addXP.mockClear();
  syncAchievements.mockReset().mockResolvedValue({ success: true, data: ON_ACCOUNT });
  localStorage.setItem("unlockedAchievements", '[{"achievementId":"first_entry","unlockedAt":"2025-05-05"}]');
  window.api = {
    level: { getUserLevel: async () => ({ totalXP }), addXP },
    userAccount: { syncAchievements },
  } as unknown as Bridge;
});

test("the device gets what only the account has, and two runs at once book its points once", async () => {
  const pulled: unknown[] = [];
  const stop = onWindowEvent("quillaby:achievements-pull", (records) => pulled.push(records));
  await Promise.all([AchievementAccountSync(), AchievementAccountSync()]);
  stop();
  expect(addXP.mock.calls).toEqual([[2000, 0]]);
  expect(syncAchievements).toHaveBeenCalledWith({
    achievements: [{ id: "first_entry", unlockedAt: "2025-05-05" }],
    xp: 3000,
    titles: [],
  });
  expect(pulled[0]).toEqual([{ achievementId: "level_5", unlockedAt: "2026-01-01" }]);
});

test("without a readable level, the achievements come and no points are booked", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  window.api.level.getUserLevel = () => Promise.reject(new Error("locked"));
  const pulled = vi.fn();
  const stop = onWindowEvent("quillaby:achievements-pull", pulled);
  await AchievementAccountSync();
  stop();
  expect(syncAchievements).toHaveBeenCalledWith(expect.objectContaining({ xp: 0 }));
  expect(pulled).toHaveBeenCalledOnce();
  expect(addXP).not.toHaveBeenCalled();
});
