import { afterEach, expect, test, vi } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { onWindowEvent, sendWindowEvent } from "#/lib/events";
import { registerNavigate } from "#/frame/leaveFor";
import { daysOfMonth, markDays } from "./calendarMonth";
import { jumpToCalendarDate } from "./jumpToCalendarDate";

const navigate = vi.fn();
registerNavigate(navigate);
afterEach(() => {
  navigate.mockClear();
});

test("a day shows its newest mood; an entry lies on its UTC date", () => {
  const marks = markDays([
    { createdAt: "2025-03-09T23:30:00.000Z", mood: "tired" },
    { createdAt: "2025-03-09T08:00:00.000Z", mood: "happy" },
    { createdAt: "2025-03-08T08:00:00.000Z", mood: "" },
    { createdAt: "2025-03-08T07:00:00.000Z", mood: "angry" },
    { createdAt: "2025-03-07T07:00:00.000Z" },
    { createdAt: "2025-03-06T07:00:00.000Z", mood: "homesick" },
  ]);
  expect(Object.fromEntries(marks)).toEqual({
    "2025-03-09": "neutral",
    "2025-03-08": "sad",
    "2025-03-07": "written",
    "2025-03-06": "neutral",
  });
});

test.each([
  ["March 2021", 0, 31],
  ["June 2025", 6, 30],
  ["February 2024", 3, 29],
])("%s begins after %i empty days and has %i", (month, leading, count) => {
  const shown = daysOfMonth(new Date(`1 ${month}`));
  expect([shown.leading, shown.days.length]).toEqual([leading, count]);
});

test("a jump opens the day's entry or a new one, unless the open page wants to save first", async () => {
  const entries = [
    { id: "walk", content: "", createdAt: "2025-03-09T20:00:00.000Z" },
    { id: "week", content: '{"__mode":"weekly"}', createdAt: "2025-03-02T12:00:00.000Z" },
  ] as JournalEntry[];
  expect(await jumpToCalendarDate(new Date(2025, 2, 9), entries)).toBe(true);
  expect(navigate).toHaveBeenLastCalledWith("/journal/walk", undefined);
  await jumpToCalendarDate(new Date(2025, 2, 2), entries);
  expect(navigate).toHaveBeenLastCalledWith("/reflection/weekly?id=week", undefined);

  await jumpToCalendarDate(new Date(2025, 2, 10), entries);
  const [path, { state }] = navigate.mock.lastCall as [string, { state: { selectedDate: string } }];
  expect([path, new Date(state.selectedDate).toDateString()]).toEqual(["/journal", "Mon Mar 10 2025"]);

  const stop = onWindowEvent("requestNavigation", () =>
    sendWindowEvent("navigationResponse", { proceed: false }),
  );
  navigate.mockClear();
  expect(await jumpToCalendarDate(new Date(2025, 2, 9), entries)).toBe(false);
  expect(navigate).not.toHaveBeenCalled();
  stop();
});
