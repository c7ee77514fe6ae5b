import { afterEach, beforeEach, expect, test } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { dismissalOf, findDueReflection, periodLabel, reflectionAddress } from "./dueReflection";

const homeZone = process.env.TZ;
beforeEach(() => {
  process.env.TZ = "Europe/Berlin";
});
afterEach(() => {
  process.env.TZ = homeZone;
});

const written = (content: object) => [{ content: JSON.stringify(content) } as JournalEntry];
const nothing: JournalEntry[] = [];

test.each([
  ["a Sunday", "2025-03-09T12:00", nothing, ["weekly-2025-W11"]],
  ["half an hour into a Sunday in summer", "2025-06-08T00:30", nothing, ["weekly-2025-W24"]],
  ["a Tuesday", "2025-03-11T12:00", nothing, []],
  ["the last day of a month", "2025-03-31T12:00", nothing, ["monthly-2025-03"]],
  ["the day after it", "2025-04-01T12:00", nothing, ["monthly-2025-03"]],
  ["New Year", "2026-01-01T12:00", nothing, ["monthly-2025-12"]],
  ["a Sunday that ends a month", "2025-08-31T12:00", nothing, ["monthly-2025-08", "weekly-2025-W36"]],
  ["a written month", "2025-03-31T12:00", written({ __mode: "monthly", month: "2025-03" }), []],
  [
    "another month written",
    "2025-03-31T12:00",
    written({ __mode: "monthly", month: "2025-02" }),
    ["monthly-2025-03"],
  ],
  ["a written week", "2025-03-09T12:00", written({ __mode: "weekly", week: "2025-W11" }), []],
])("%s", (_name, time, entries, due) => {
  const now = new Date(time);
  const check = { canShowWeekly: true, canShowMonthly: true, entries };
  const found: string[] = [];
  // Each one that is declined makes room for the next.
  for (const dismissed: string[] = []; ;) {
    const next = findDueReflection({ ...check, dismissed }, now);
    if (!next) break;
    found.push(`${next.type}-${next.period}`);
    dismissed.push(dismissalOf(next, now));
  }
  expect(found).toEqual(due);
  expect(
    findDueReflection({ ...check, canShowWeekly: false, canShowMonthly: false, dismissed: [] }, now),
  ).toBe(undefined);
});

test("a week is named by its local days, west of Greenwich too", () => {
  process.env.TZ = "America/Los_Angeles";
  const week = { type: "weekly", period: "2025-W11", weekStart: "2025-03-09" } as const;
  expect(periodLabel(week, "de")).toBe("9. März - 15. März 2025");
  expect(periodLabel(week, "fr")).toBe("9 mars - 15 mars 2025");
  expect(periodLabel({ type: "weekly", period: "2025-W11" }, "de")).toBe("2025-W11");
  expect(periodLabel({ type: "monthly", period: "2025-03" }, "de")).toBe("März 2025");
  expect(reflectionAddress(week)).toBe("/reflection?mode=weekly&period=2025-W11&weekStart=2025-03-09");
});
