import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { onWindowEvent, type WindowEvents } from "#/lib/events";
import type { SettingsRecord } from "#/settings/record";
import { createCountdown } from "./countdown";

const MINUTE = 60_000;
let settings: SettingsRecord;
let ended: number;
let ticks: WindowEvents["autoLogout:tick"][];
let stopHearing: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  settings = { autoLogoutEnabled: true, autoLogoutMinutes: 5 };
  ended = 0;
  ticks = [];
  stopHearing = onWindowEvent("autoLogout:tick", (tick) => ticks.push(tick));
});
afterEach(() => {
  stopHearing();
  vi.useRealTimers();
});

const start = () => {
  const countdown = createCountdown(
    () => settings,
    () => ended++,
  );
  countdown.start();
  return countdown;
};

test("it counts down by seconds, starts afresh with every activity, and ends once", () => {
  const countdown = start();
  vi.advanceTimersByTime(4 * MINUTE);
  expect(ticks).toHaveLength(241);
  expect(ticks.at(-1)).toMatchObject({ running: true, remainingMs: MINUTE });
  countdown.activity();
  vi.advanceTimersByTime(5 * MINUTE - 1);
  expect(ended).toBe(0);
  vi.advanceTimersByTime(1);
  expect(ended).toBe(1);
  expect(ticks.at(-1)).toMatchObject({ running: false, remainingMs: 0 });
  vi.advanceTimersByTime(10 * MINUTE);
  expect(ended).toBe(1);
});

test.each([
  { autoLogoutEnabled: false, autoLogoutMinutes: 5 },
  { autoLogoutEnabled: true, autoLogoutMinutes: 0 },
  { autoLogoutEnabled: true },
  { autoLogoutEnabled: true, autoLogoutMinutes: "soon" as unknown as number },
])("without a time that is switched on there is no countdown: %o", (without) => {
  settings = without;
  start().activity();
  vi.advanceTimersByTime(60 * MINUTE);
  expect([ended, ticks]).toEqual([0, []]);
});

test("the clock decides: after a night's sleep neither a key nor a look at the page comes in time", () => {
  for (const wakeUp of ["activity", "look"] as const) {
    ended = 0;
    const countdown = start();
    // A sleeping device runs no timers.
    vi.setSystemTime(Date.now() + 8 * 60 * MINUTE);
    countdown[wakeUp]();
    expect(ended).toBe(1);
  }
});

test("a recording holds it, and nothing else lets it go on", () => {
  const countdown = start();
  vi.advanceTimersByTime(MINUTE);
  countdown.whileRecording(true);
  countdown.whilePlaying(true);
  vi.advanceTimersByTime(60 * MINUTE);
  countdown.whilePlaying(false);
  countdown.activity();
  vi.advanceTimersByTime(60 * MINUTE);
  expect(ended).toBe(0);
  expect(ticks.at(-1)).toEqual({ running: false, remainingMs: 4 * MINUTE, endAt: null, paused: true });
  countdown.whileRecording(false);
  vi.advanceTimersByTime(4 * MINUTE - 1);
  expect(ended).toBe(0);
  vi.advanceTimersByTime(1);
  expect(ended).toBe(1);
});

test("a month is as good as a minute, and nobody is locked out before they can look", () => {
  settings.autoLogoutMinutes = 60 * 24 * 30;
  start();
  vi.advanceTimersByTime(MINUTE);
  expect(ended).toBe(0);
  settings.autoLogoutMinutes = 0.01;
  start();
  vi.advanceTimersByTime(MINUTE - 1);
  expect(ended).toBe(0);
  vi.advanceTimersByTime(1);
  expect(ended).toBe(1);
});
