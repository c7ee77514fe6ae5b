import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createMemoryFiles } from "../../tests/memoryFiles";
import { totpCode } from "#/lib/crypto/totp";

vi.mock("#/platform/files", async (original) => ({
  ...(await original<typeof import("#/platform/files")>()),
  dataFiles: createMemoryFiles().files,
}));

const { eraseLock } = await import("./lockCopy");
const { lockout } = await import("./lockout");
const { security } = await import("./security");
const { settings } = await import("./settings");
const { touchId } = await import("./touchId");
const { twofactor } = await import("./twofactor");

const START = Date.UTC(2026, 11, 23, 21, 4);
const setClock = (ms: number) => vi.useFakeTimers({ now: START + ms, toFake: ["Date"] });

beforeEach(async () => {
  await eraseLock();
  localStorage.clear();
  setClock(0);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("a password opens, its neighbours don't, and changing it needs the old one", async () => {
  expect(await security.verifyPassword("")).toBe(false);
  await security.setPassword("Sommer ☀️");
  expect(await security.hasPassword()).toBe(true);
  expect(await security.verifyPassword("Sommer ☀️")).toBe(true);
  expect(await security.verifyPassword("sommer ☀️")).toBe(false);
  expect(localStorage.getItem("qb_password_hash")).toMatch(/^"[0-9a-f]{64}"$/);
  expect(await security.changePassword("wrong", "winter")).toBe(false);
  expect(await security.changePassword("Sommer ☀️", "winter")).toBe(true);
  expect(await security.verifyPassword("winter")).toBe(true);
});

test("a pattern is its points in their order; it goes only when a password takes its place", async () => {
  await security.setPatternLock([0, 1, 2, 5]);
  expect(await security.verifyPatternLock([0, 1, 2, 5])).toBe(true);
  expect(await security.verifyPatternLock([5, 2, 1, 0])).toBe(false);
  expect(await security.removePatternLock([5, 2, 1, 0], "winter")).toBe(false);

  const full = vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  vi.spyOn(console, "error").mockReturnValue();
  await expect(security.removePatternLock([0, 1, 2, 5], "winter")).rejects.toThrow("nicht gespeichert");
  expect(await security.hasPatternLock()).toBe(true);
  full.mockRestore();

  expect(await security.removePatternLock([0, 1, 2, 5], "winter")).toBe(true);
  expect(await security.hasPatternLock()).toBe(false);
  expect(await security.verifyPassword("winter")).toBe(true);
});

/** The secret of RFC 6238's table and its code at second 1234567890. */
const RFC_SECRET = "GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ";
const RFC_CODE = "005924";
const RFC_TIME = 1234567890_000 - START;

async function enableTwoFactor() {
  const step = Math.floor(Date.now() / 30_000);
  const answer = await twofactor.confirmEnable(RFC_SECRET, await totpCode(RFC_SECRET, step));
  return answer.backups ?? [];
}

test("enrolling: the secret holds once a code confirms it", async () => {
  const { otpauthUrl, base32 } = await twofactor.generateTemp("Quillaby (EN)");
  expect(base32).toMatch(/^[A-Z2-7]{32}$/);
  expect(otpauthUrl).toBe(`otpauth://totp/Quillaby%20(EN)?secret=${base32}&issuer=Quillaby`);
  expect(await twofactor.confirmEnable(base32, "12")).toEqual({ ok: false, error: "invalid_token" });
  expect(await twofactor.status()).toEqual({ enabled: false });
  expect(await twofactor.verify("005924")).toEqual({ ok: false, error: "not_enabled" });

  const backups = await enableTwoFactor();
  expect(new Set(backups).size).toBe(10);
  for (const code of backups) {
    expect(code).toMatch(/^[0-9A-Z]{8}$/);
    expect(localStorage.getItem("qb_2fa")).not.toContain(code);
  }
  expect(await twofactor.status()).toEqual({ enabled: true });
});

test("a code of the table opens for a minute, an old one doesn't", async () => {
  await enableTwoFactor();
  setClock(RFC_TIME + 60_000);
  expect(await twofactor.verify(RFC_CODE)).toEqual({ ok: true, method: "totp" });
  await security.setPassword("winter");
  expect(await twofactor.disable("summer", RFC_CODE)).toEqual({ ok: false, error: "bad_password" });
  expect(await twofactor.disable("winter", RFC_CODE)).toEqual({ ok: false, error: "invalid_token" });
  setClock(RFC_TIME + 90_000);
  expect(await twofactor.verify(RFC_CODE)).toEqual({ ok: false, error: "invalid" });
  setClock(RFC_TIME + 30_000);
  expect(await twofactor.disable("winter", RFC_CODE)).toEqual({ ok: true });
  expect(await twofactor.status()).toEqual({ enabled: false });
});

test("a backup code opens once, also when it is tried twice at the same moment", async () => {
  const [first = "", second = ""] = await enableTwoFactor();
  const both = await Promise.all([first, ` ${first.toLowerCase()} `].map(twofactor.verify));
  expect(both).toEqual([
    { ok: true, method: "backup" },
    { ok: false, error: "invalid" },
  ]);
  expect(await twofactor.verify(second)).toEqual({ ok: true, method: "backup" });

  const stored = { secret: RFC_SECRET, enabled: true, backups: ["OLDCODE1"] };
  localStorage.setItem("qb_2fa", JSON.stringify(stored));
  expect(await twofactor.verify("oldcode1")).toEqual({ ok: true, method: "backup" });
  expect(await twofactor.verify("oldcode1")).toEqual({ ok: false, error: "invalid" });
});

test("failures lock for longer and longer, and only the setting switches the waits on", async () => {
  const waits: number[] = [];
  for (let i = 0; i < 4; i++) waits.push((await lockout.recordFailure()).remainingMs);
  await settings.set({ loginLockoutEnabled: true });
  for (let i = 0; i < 6; i++) waits.push((await lockout.recordFailure()).remainingMs);
  expect(waits).toEqual([0, 0, 0, 0, 60_000, 60_000, 300_000, 300_000, 600_000, 600_000]);

  setClock(100_000);
  await settings.set({ loginLockoutEnabled: false });
  expect(await lockout.status()).toEqual({
    isLocked: true,
    remainingMs: 500_000,
    failedAttempts: 10,
    enabled: false,
  });
  setClock(600_000);
  expect(await lockout.status()).toMatchObject({ isLocked: false, remainingMs: 0, failedAttempts: 10 });
  // A clock that was years ahead, and has been put right since, keeps nobody out for years.
  await settings.set({ loginLockoutEnabled: true });
  setClock(3e11);
  await lockout.recordFailure();
  setClock(700_000);
  expect(await lockout.status()).toMatchObject({ isLocked: false, failedAttempts: 11 });
  await lockout.reset();
  expect(await lockout.status()).toMatchObject({ failedAttempts: 0 });
});

test("damaged records read as no failures and no second factor", async () => {
  for (const damaged of ["{", "null", "3"]) {
    localStorage.setItem("qb_lockout", damaged);
    localStorage.setItem("qb_2fa", damaged);
    expect(await lockout.status()).toMatchObject({ isLocked: false, failedAttempts: 0 });
    expect(await twofactor.status()).toEqual({ enabled: false });
  }
});

test("without the phone's secret store, biometrics answer that there are none", async () => {
  expect(await touchId.available()).toEqual({ available: false, biometryType: "none" });
  expect(await touchId.status()).toMatchObject({ available: false, enabled: false });
  expect(await touchId.enable("winter")).toMatchObject({
    ok: false,
    error: expect.stringContaining("Biometric"),
  });
});
