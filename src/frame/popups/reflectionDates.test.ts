import { expect, test } from "vitest";
import { isLastDayOfMonth, previousMonthKey } from "./reflectionDates";

test.each([
  ["2026-01-01", "2025-12", false],
  ["2026-02-28", "2026-01", true],
  ["2000-02-28", "2000-01", false],
  // A month earlier there is no 31st.
  ["2026-03-31", "2026-02", true],
])("%s: the month before is %s, and it ends a month: %s", (day, month, isLast) => {
  const now = new Date(`${day}T23:30`);
  expect(previousMonthKey(now)).toBe(month);
  expect(isLastDayOfMonth(now)).toBe(isLast);
});
