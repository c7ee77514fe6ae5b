/*
 * Tries to close a window by dispatching `beforeunload` and reads from `defaultPrevented` whether
 * it stayed open. `openWindow` stubs the `document` and the clock; the function it returns makes
 * one try and waits for what `holdWindow` does behind it.
 */
import { afterEach, expect, test, vi } from "vitest";
import { holdWindow } from "./holdWindow";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Lets the waiting promise steps run first, so a `finish` that stored nothing is noted before the
 * next try.
 */
const settle = () => new Promise((resolve) => setImmediate(resolve));

/** Answers how to try to close the window, and whether it stayed open. */
function openWindow(isInBrowser: boolean) {
  vi.stubGlobal("document", { body: { classList: { contains: () => isInBrowser } } });
  vi.useFakeTimers({ toFake: ["Date"] });
  return async () => {
    const closing = new Event("beforeunload", { cancelable: true });
    window.dispatchEvent(closing);
    await settle();
    return closing.defaultPrevented;
  };
}

test("a desktop host's window closes at the second try, stored or not; what is written later holds it anew", async () => {
  const staysOpen = openWindow(false);
  let isUnfinished = true;
  const finish = vi.fn(async () => {
    isUnfinished = false;
  });
  const letGo = holdWindow(() => isUnfinished, finish);
  expect(await staysOpen()).toBe(true);
  expect(await staysOpen()).toBe(false);

  isUnfinished = true;
  // Now it resolves without storing anything; the work stays unfinished, and the next try within
  // 60 seconds goes through.
  finish.mockResolvedValue(undefined);
  expect(await staysOpen()).toBe(true);
  expect(await staysOpen()).toBe(false);
  // Forwards, and back where the clock was wrong.
  for (const hours of [1, -5]) {
    // One hour and five are both beyond those 60 seconds, whichever way the clock moves.
    vi.setSystemTime(Date.now() + hours * 3_600_000);
    expect(await staysOpen()).toBe(true);
  }
  letGo();
  expect(await staysOpen()).toBe(false);
});

test("a browser asks each time, and nothing is stored behind its question", async () => {
  const staysOpen = openWindow(true);
  const finish = vi.fn();
  const letGo = holdWindow(() => true, finish);
  expect([await staysOpen(), await staysOpen()]).toEqual([true, true]);
  expect(finish).not.toHaveBeenCalled();
  letGo();
});
