import { afterEach, expect, test, vi } from "vitest";
import { readStoredJson, writeStoredJson } from "./storage";
import { betaEvents, betaTracking } from "./usageFlags";

afterEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test.each([
  ["{", "fallback"],
  ["", "fallback"],
  ["null", null],
  ["0", 0],
])("stored %j reads as %j", (text, value) => {
  localStorage.setItem("qb_kv", text);
  expect(readStoredJson<unknown>("qb_kv", "fallback")).toBe(value);
});

test("a refused write is logged with its size and thrown; the old value stays", () => {
  localStorage.setItem("qb_kv", "1");
  const log = vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  expect(() => writeStoredJson("qb_kv", "x".repeat(3000))).toThrow("full");
  expect(log).toHaveBeenCalledWith('localStorage save failed for "qb_kv" (3 KB): QuotaExceededError: full');
  expect(localStorage.getItem("qb_kv")).toBe("1");
});

test("a usage flag is announced once, the counter every time", () => {
  vi.useFakeTimers();
  const heard = vi.fn();
  const stop = betaEvents.subscribe(heard);
  betaTracking.visitedFeed();
  betaTracking.visitedFeed();
  vi.advanceTimersByTime(49);
  expect(heard).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(heard).toHaveBeenCalledTimes(1);
  for (let i = 0; i < 3; i++) betaTracking.incrementDeletedEntries();
  vi.runAllTimers();
  expect(heard).toHaveBeenCalledTimes(4);
  expect(localStorage.getItem("deleted_entries_count")).toBe("3");
  stop();
});
