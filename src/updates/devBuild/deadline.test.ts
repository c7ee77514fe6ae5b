import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createDesktopHost } from "../../../tests/desktop-host/host";

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

/** The module as a page loads it at that moment, with what the host answers. */
async function startAt(now: string | Date, answer: object = { ok: false }) {
  vi.setSystemTime(now);
  vi.resetModules();
  const host = createDesktopHost();
  host.api.version.getDevVersionConfig = async () => answer;
  Object.assign(globalThis, { api: host.api });
  const deadline = await import("./deadline");
  return deadline;
}

test("the host's deadline holds through its whole day", async () => {
  const answer = { ok: true, devBuildDeadline: "2026-03-01", devBuildDeadlineEnabled: true };
  const build = await startAt(new Date(2026, 1, 28, 9), answer);
  await build.fetchDevVersionConfig();
  expect(build.getDevBuildDaysRemaining()).toBe(1);
  vi.setSystemTime(new Date(2026, 2, 1, 23, 59, 59));
  expect([build.isDevBuildExpired(), build.getDevBuildDaysRemaining()]).toEqual([false, 0]);
  vi.setSystemTime(Date.now() + 1);
  expect(build.isDevBuildExpired()).toBe(true);
  expect(["de", "es", "it"].map(build.formatDevBuildDeadline)).toEqual([
    "1. März 2026",
    "1 de marzo de 2026",
    "1 marzo 2026",
  ]);
});

test("days are calendar days, also when the clocks change in between", async () => {
  const answer = { ok: true, devBuildDeadline: "2026-11-02", devBuildDeadlineEnabled: true };
  const build = await startAt(new Date(2026, 9, 20, 23, 30), answer);
  await build.fetchDevVersionConfig();
  expect(build.getDevBuildDaysRemaining()).toBe(13);
});

test("an answer counts for five minutes after a restart, then the build's own rule", async () => {
  const answer = { ok: true, devBuildDeadline: "2020-01-01", devBuildDeadlineEnabled: true };
  const now = new Date(2026, 5, 1, 12);
  const first = await startAt(now, answer);
  expect(first.isDevBuildExpired()).toBe(false);
  await first.fetchDevVersionConfig();
  expect(first.isDevBuildExpired()).toBe(true);
  expect((await startAt(new Date(+now + 299_000))).isDevBuildExpired()).toBe(true);
  const later = await startAt(new Date(+now + 300_000));
  expect(later.isDevBuildExpired()).toBe(false);
  // It begins at midnight in UTC, which is the evening before in America.
  expect([304, 305]).toContain(later.getDevBuildDaysRemaining());
  localStorage.setItem("quillaby_dev_version_server_config", "{broken");
  expect((await startAt(now)).isDevBuildExpired()).toBe(false);
});

test("a stored answer that can't be one ends nothing and stops no start", async () => {
  const now = new Date(2026, 5, 1, 12);
  const ended = { devBuildDeadlineEnabled: true, devBuildDeadline: "2020-01-01", fetchedAt: +now };
  for (const stored of [{ ...ended, fetchedAt: 1e300 }, { ...ended, devBuildDeadline: 5 }, 5, [null]]) {
    localStorage.setItem("quillaby_dev_version_server_config", JSON.stringify(stored));
    expect((await startAt(now)).isDevBuildExpired()).toBe(false);
  }
});

test.each([{ ok: true }, { ok: true, devBuildDeadlineEnabled: true, devBuildDeadline: "" }, undefined])(
  "an answer without a date ends nothing: %o",
  async (answer) => {
    const build = await startAt(new Date(2026, 5, 1), answer as object);
    await build.fetchDevVersionConfig();
    expect(build.isDevBuildExpired()).toBe(false);
  },
);
