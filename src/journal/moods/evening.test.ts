import { expect, test } from "vitest";
import { isEveningTime, isOptionalQuestionLocked } from "./evening";

const at = (day: number, hour: number, minute = 0) => new Date(2026, 11, day, hour, minute);

test.each([
  ["yesterday's entry in the morning", at(22, 20), at(23, 9), true],
  ["today's entry a minute too early", at(23, 0), at(23, 16, 59), false],
  ["today's entry from five on", at(23, 0), at(23, 17), true],
  ["after midnight", at(23, 0), at(23, 3, 59), true],
  ["early in the morning", at(23, 0), at(23, 4), false],
  ["tomorrow's entry follows the clock", at(24, 0), at(23, 12), false],
])("the evening's questions: %s", (_, entryDate, now, isOpen) => {
  expect(isEveningTime(entryDate, now)).toBe(isOpen);
  expect(isOptionalQuestionLocked({ timeOfDay: "evening" }, entryDate, now)).toBe(!isOpen);
  expect(isOptionalQuestionLocked({}, entryDate, now)).toBe(false);
});
