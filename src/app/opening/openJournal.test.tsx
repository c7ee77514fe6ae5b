import { beforeEach, expect, test, vi } from "vitest";
import { eraseLock } from "#/bridge/lockCopy";
import { createMobileApi } from "#/bridge/mobileApi";
import { onWindowEvent } from "#/lib/events";
import { createDesktopHost, type DesktopHost } from "../../../tests/desktop-host/host";
import { createClosing } from "../closing/closeJournal";
import { createJournalState } from "../journalState";
import { hearOtherWindows } from "../otherWindows";
import { checkAuth } from "./findLock";
import { createUnlocking } from "./openJournal";

let host: DesktopHost;
const setPassword = vi.fn(async () => true);

beforeEach(() => {
  localStorage.clear();
  setPassword.mockClear();
  host = createDesktopHost();
  Object.assign(host.api, {
    security: {
      hasPassword: async () => true,
      hasPatternLock: async () => false,
      verifyPassword: async (password: string) => password === "lamp",
      verifyPatternLock: async (points: number[]) => points.join("") === "0124",
      setPassword,
    },
    twofactor: { status: async () => ({ enabled: false }), verify: async () => ({ ok: false }) },
  });
  window.api = host.api;
});

const lockedJournal = () => {
  const journal = createJournalState();
  return { journal, unlocking: createUnlocking(journal) };
};

test("only the right answer opens, and the journal says so once", async () => {
  const { journal, unlocking } = lockedJournal();
  let announced = 0;
  const stop = onWindowEvent("database-unlocked", () => announced++);
  expect(await unlocking.onLogin("snow")).toEqual({ ok: false });
  expect(await unlocking.onPatternLogin([0, 1, 2, 5])).toEqual({ ok: false });
  expect([journal.get().isAuthenticated, announced]).toEqual([false, 0]);
  expect(await unlocking.onPatternLogin([0, 1, 2, 4])).toEqual({ ok: true });
  expect([journal.get().isAuthenticated, announced]).toEqual([true, 1]);
  stop();
});

test("the second factor is asked for, checked, and never skipped by a failure", async () => {
  const { journal, unlocking } = lockedJournal();
  const { twofactor } = host.api;
  twofactor.status = async () => ({ enabled: true });
  twofactor.verify = async (code) =>
    code === "123456" ? { ok: true, method: "totp" } : { ok: false, error: "invalid_token" };
  expect(await unlocking.onLogin("lamp")).toEqual({ ok: false, needs2FA: true });
  expect(await unlocking.onLogin("lamp", "000000")).toEqual({ ok: false });
  twofactor.status = () => Promise.reject(new Error("unreadable"));
  expect(await unlocking.onLogin("lamp", "123456")).toEqual({ ok: false });
  expect(journal.get().isAuthenticated).toBe(false);
  twofactor.status = async () => ({ enabled: true });
  expect(await unlocking.onLogin("lamp", "123456")).toEqual({ ok: true });
});

test("a right password opens although the settings can't be read, and they are read until they come", async () => {
  vi.useFakeTimers();
  const { journal, unlocking } = lockedJournal();
  const { get } = host.api.settings;
  host.api.settings.get = () => Promise.reject(new Error("busy"));
  expect(await unlocking.onLogin("lamp")).toEqual({ ok: true });
  expect(journal.get()).toMatchObject({ isAuthenticated: true, settings: undefined });
  await vi.advanceTimersByTimeAsync(4000);
  host.api.settings.get = async () => ({ ...(await get()), autoLogoutEnabled: true });
  await vi.advanceTimersByTimeAsync(30_000);
  expect(journal.get().settings?.autoLogoutEnabled).toBe(true);
  vi.useRealTimers();
});

test("a full device that refuses the seen version keeps nobody out", async () => {
  const { journal, unlocking } = lockedJournal();
  host.api.settings.set = () => Promise.reject(new Error("full"));
  expect(await unlocking.onLogin("lamp")).toEqual({ ok: true });
  expect(journal.get()).toMatchObject({ isAuthenticated: true, showChangelog: true });
});

test("a failed question for the lock is no way around it", async () => {
  const { journal, unlocking } = lockedJournal();
  const { security } = host.api;
  const { hasPassword } = security;
  security.hasPassword = () => Promise.reject(new Error("not ready"));
  await checkAuth(journal);
  expect(journal.get()).toMatchObject({ hasPassword: false, isCheckingAuth: false });
  expect(await unlocking.onSetup("mine now")).toBe(false);
  security.hasPassword = hasPassword;
  expect(await unlocking.onSetup("mine now")).toBe(false);
  expect(setPassword).not.toHaveBeenCalled();
  expect(journal.get()).toMatchObject({ hasPassword: true, isAuthenticated: false });

  // Deleted data leave nothing to guard, even if the host still remembers a lock.
  createClosing(journal).reset();
  expect(await unlocking.onSetup("mine now")).toBe(true);
  expect(journal.get().isAuthenticated).toBe(true);
});

test("after a reset a first password takes the place of the lock left behind, never of a later one", async () => {
  window.api = createMobileApi();
  const { security, twofactor, touchId } = window.api;
  const forgetFinger = vi.spyOn(touchId, "disable");
  await security.setPassword("old lamp");
  await security.setPatternLock([0, 1, 2, 5]);
  localStorage.setItem("qb_2fa", JSON.stringify({ enabled: true, secret: "LOST" }));
  const { journal, unlocking } = lockedJournal();
  const closing = createClosing(journal);
  const { reset } = closing;
  const stops = [onWindowEvent("hardReset", reset), hearOtherWindows(journal, closing)];
  const hearPassword = (newValue: string | null) =>
    window.dispatchEvent(
      new StorageEvent("storage", { key: "qb_password_hash", newValue, storageArea: localStorage }),
    );
  reset();
  expect(await unlocking.onSetup("new lamp")).toBe(true);
  expect(await security.verifyPassword("new lamp")).toBe(true);
  expect([await security.hasPatternLock(), await twofactor.status()]).toEqual([false, { enabled: false }]);
  expect(forgetFinger).toHaveBeenCalledOnce();

  reset();
  await security.changePassword("new lamp", "of another window");
  expect(await unlocking.onSetup("mine now")).toBe(false);
  expect(journal.get().hasPassword).toBe(true);

  // Another window has deleted all data, and begun a new journal before this one hears of it.
  hearPassword(null);
  expect(journal.get().hasPassword).toBe(false);
  expect(await unlocking.onSetup("mine now")).toBe(false);
  expect(await security.verifyPassword("of another window")).toBe(true);

  // This one still asks for a first password when another window sets it.
  journal.set({ hasPassword: false });
  hearPassword("new");
  await vi.waitFor(() => expect(journal.get().hasPassword).toBe(true));
  for (const stop of stops) stop();
});

test("a page that was kept while all data were deleted leaves them, too, when it comes back", async () => {
  window.api = createMobileApi();
  await window.api.security.setPassword("old lamp");
  const { journal } = lockedJournal();
  await checkAuth(journal);
  const forget = vi.fn();
  const stops = [onWindowEvent("hardReset", forget), hearOtherWindows(journal, createClosing(journal))];
  const comeBack = async () => {
    // Somebody still holds words: otherwise the page would be loaded anew.
    addEventListener("beforeunload", (event) => event.preventDefault(), { once: true });
    dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
    await window.api.security.hasPassword();
  };
  await comeBack();
  expect(forget).not.toHaveBeenCalled();
  await eraseLock();
  await comeBack();
  await vi.waitFor(() => expect(forget).toHaveBeenCalledOnce());
  for (const stop of stops) stop();
});
