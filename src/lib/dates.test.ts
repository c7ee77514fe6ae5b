import { describe, expect, test } from "vitest";
import { addDays, calendarDaysBetween, currentPeriodInfo, previousWeekStart } from "./dates";

describe("calendar days", () => {
  // Zones where the clocks change, at midnight too, and the ends of the world.
  test.each(["Europe/Berlin", "America/Santiago", "Pacific/Midway", "Pacific/Tongatapu", "UTC"])(
    "a day is a day in %s",
    (zone) => {
      process.env.TZ = zone;
      let day = new Date(2025, 0, 1, 12);
      for (let count = 1; count <= 730; count++) {
        const next = addDays(day, 1);
        expect(calendarDaysBetween(day, next)).toBe(1);
        expect(calendarDaysBetween(new Date(2025, 0, 1, 23, 59), next)).toBe(count);
        day = next;
      }
    },
  );
});

test.each([
  // The week that spans New Year has two keys and one start.
  ["2024-12-31", { month: "2024-12", week: "2024-W53", weekStart: "2024-12-29" }],
  ["2025-01-01", { month: "2025-01", week: "2025-W01", weekStart: "2024-12-29" }],
  ["2025-01-05", { month: "2025-01", week: "2025-W02", weekStart: "2025-01-05" }],
  ["2000-12-31", { month: "2000-12", week: "2000-W54", weekStart: "2000-12-31" }],
])("the periods of %s", (day, periods) => {
  process.env.TZ = "Europe/Berlin";
  expect(currentPeriodInfo(new Date(`${day}T00:30:00`))).toEqual(periods);
  expect(previousWeekStart("2025-04-06")).toBe("2025-03-30");
});
