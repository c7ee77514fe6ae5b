import { expect, test, vi } from "vitest";
import { formatNoteLockRemaining, isNoteLocked, noteLockoutOf, recordNoteFailure } from "./noteLockout";

test.each([
  [1, "1 Sekunde"],
  [59, "59 Sekunden"],
  [61, "2 Minuten"],
  [125, "3 Minuten"],
  [3600, "1 Stunde"],
  [86_399, "24 Stunden"],
  [86_400, "1 Tag"],
])("%i seconds are %s", (seconds, text) => {
  expect(formatNoteLockRemaining(seconds, "de")).toBe(text);
});

test("wrong passwords count on a full device, too", () => {
  const setItem = vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new Error("The device is full");
  });
  for (let i = 0; i < 3; i++) recordNoteFailure("a");
  expect(isNoteLocked("a")).toBe(true);
  setItem.mockRestore();
  recordNoteFailure("b");
  expect(noteLockoutOf("a").attempts).toBe(3);
  expect(localStorage.getItem("safe_note_lockouts")).toContain('"a"');
});
