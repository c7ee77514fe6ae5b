import { afterEach, describe, expect, test } from "vitest";
import { buildHeatmapGrid, buildStreakHighlight, computeCurrentStreak, computeStreakStats } from "./streaks";

const homeZone = process.env.TZ;
afterEach(() => {
  process.env.TZ = homeZone;
});

/** Local times, newest first, as the journal lists them. */
const writtenAt = (...times: string[]) =>
  times.map((time) => ({ createdAt: new Date(time).toISOString(), updatedAt: new Date(time).toISOString() }));

const inZone = (zone: string) => {
  process.env.TZ = zone;
};

describe("a streak is counted in the user's own days", () => {
  // The clocks change in the first three; the rest lie between 11 hours behind and 13 ahead.
  const zones = [
    "Europe/Berlin",
    "America/Santiago",
    "Australia/Lord_Howe",
    "Pacific/Midway",
    "America/New_York",
    "UTC",
    "Asia/Kolkata",
    "Pacific/Tongatapu",
  ];
  test.each(zones)("in %s", (zone) => {
    inZone(zone);
    // Two years of evenings and early mornings: every change of the clocks, two New Years, a leap day.
    const times = Array.from({ length: 731 }, (_, i) => new Date(2023, 5, 1 + i, i % 2 ? 23 : 0, 40));
    const entries = times.map((time) => ({ createdAt: time.toISOString() })).reverse();
    for (let day = 1; day <= times.length; day++) {
      const now = new Date(2023, 5, day, 23, 59);
      const upToNow = entries.slice(times.length - day);
      if (day % 30 === 1 || day === times.length) expect(computeCurrentStreak(upToNow, now)).toBe(day);
    }
    expect(computeStreakStats(entries, new Date(2025, 5, 1, 12))).toMatchObject({
      currentStreak: 731,
      longestStreak: 731,
    });
  });
});

test.each([
  ["today and the two days before", ["2025-03-09T20:00", "2025-03-08T20:00", "2025-03-07T20:00"], 3, 3],
  ["nothing yet today", ["2025-03-08T23:59", "2025-03-07T00:01"], 2, 2],
  ["nothing since the day before yesterday", ["2025-03-07T20:00"], 0, 1],
  ["a gap", ["2025-03-09T20:00", "2025-02-01T08:00", "2025-01-31T08:00", "2025-01-30T08:00"], 1, 3],
  ["an entry of tomorrow", ["2025-03-10T20:00", "2025-03-09T20:00"], 1, 2],
  ["nothing", [], 0, 0],
])("%s", (_name, times, currentStreak, longestStreak) => {
  inZone("Europe/Berlin");
  const now = new Date("2025-03-09T21:00");
  expect(computeStreakStats(writtenAt(...times), now)).toMatchObject({ currentStreak, longestStreak });
});

test("an entry edited two or more calendar days later doesn't count, also when the clocks change", () => {
  inZone("Europe/Berlin");
  const counts = (createdAt: string, updatedAt: string) =>
    computeStreakStats([{ createdAt, updatedAt }]).streakDays.size === 1;
  expect(counts("2025-03-10T08:00", "2025-03-11T23:00")).toBe(true);
  expect(counts("2025-03-10T23:00", "2025-03-12T00:10")).toBe(false);
  // From Saturday to Monday lie only 47 hours here.
  expect(counts("2025-03-29T12:00", "2025-03-31T12:00")).toBe(false);
  expect(counts("no date", "2025-03-31T12:00")).toBe(false);
});

test("five days in a row stand out, four don't", () => {
  inZone("Europe/Berlin");
  const now = new Date("2025-01-02T09:00");
  const days = ["2025-01-01", "2024-12-31", "2024-12-30", "2024-12-29", "2024-12-28", "2024-12-01"];
  expect([...buildStreakHighlight(5, new Set(days), now)]).toEqual(days.slice(0, 5));
  expect(buildStreakHighlight(4, new Set(days), now).size).toBe(0);
});

test("the heatmap ends with the current week and shows each day's earliest mood", () => {
  inZone("Europe/Berlin");
  const now = new Date("2025-04-01T12:00"); // a Tuesday
  const entries = [
    { createdAt: new Date("2025-04-02T20:00").toISOString(), mood: "happy" },
    { createdAt: new Date("2025-03-30T20:00").toISOString(), mood: "" },
    { createdAt: new Date("2025-03-30T12:00").toISOString(), mood: "sad" },
    { createdAt: new Date("2025-03-30T00:30").toISOString(), mood: "calm" },
  ];
  const grid = buildHeatmapGrid(21, computeStreakStats(entries, now).streakDays, entries, now);
  expect(grid.map((row) => row.length)).toEqual(Array(7).fill(21));
  expect(grid.map((row) => row[0]?.date)).toEqual(
    [10, 11, 12, 13, 14, 15, 16].map((day) => `2024-11-${String(day).padStart(2, "0")}`),
  );
  expect(grid[0]?.at(-1)).toEqual({ date: "2025-03-30", hasEntry: true, mood: "calm" });
  expect(grid[3]?.at(-1)).toEqual({ date: "2025-04-02", hasEntry: false, mood: "happy" });
  expect(grid[6]?.at(-1)?.date).toBe("2025-04-05");
});
