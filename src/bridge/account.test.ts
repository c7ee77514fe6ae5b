import { readFile } from "node:fs/promises";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { startLocalBackend } from "../../tests/localBackend";
import type { AccountBridge } from "./contract/account";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let userAccount: AccountBridge;

beforeAll(async () => {
  backend = await startLocalBackend();
  ({ userAccount } = await import("./userAccount"));
});
afterAll(() => backend.stop());

/** Another device: nothing stored, the same service. */
const takeNewDevice = () => localStorage.clear();
beforeEach(takeNewDevice);

const STORE = "quillaby_user_account_store";
const ADA = { username: "Ada_1", email: "Ada@example.org", password: "gänseblümchen 7" };

test("an account is made once, opened from another device, and only with its password", async () => {
  expect(await userAccount.checkUsername("ada_1")).toMatchObject({ available: true });
  const made = await userAccount.register(ADA);
  expect(made).toMatchObject({ success: true, user: { username: "ada_1", email: "ada@example.org" } });
  expect(userAccount.getLocalSession()).toMatchObject({ user: { username: "ada_1" } });
  expect(await userAccount.checkUsername("ADA_1")).toMatchObject({ available: false });
  expect(await userAccount.register({ ...ADA, email: "b@example.org" })).toEqual({
    success: false,
    error: "Username already taken",
  });
  expect(await userAccount.register({ ...ADA, username: "other" })).toEqual({
    success: false,
    error: "Email already registered",
  });

  takeNewDevice();
  const refused = { success: false, error: "Invalid username or password" };
  expect(await userAccount.login({ ...ADA, password: "Gänseblümchen 7" })).toEqual(refused);
  expect(await userAccount.login({ username: "nobody", password: "x" })).toEqual(refused);
  expect(userAccount.getLocalSession()).toBeNull();
  expect(await userAccount.login({ username: "ADA@example.org", password: ADA.password })).toMatchObject({
    success: true,
    user: { username: "ada_1", must_change_password: false },
  });
  expect(await userAccount.verifySession()).toMatchObject({ valid: true });

  const stored = await readFile(backend.dataFile, "utf8");
  const session = userAccount.getLocalSession() as { token: string };
  expect(stored).not.toContain(session.token);
  expect(stored).not.toContain(ADA.password);
});

test("a changed password ends the other devices' sessions, a forgotten one is reset by code", async () => {
  const bob = { username: "bob", email: "bob@example.org", password: "first password" };
  await userAccount.register(bob);
  const firstDevice = localStorage.getItem(STORE) ?? "";

  takeNewDevice();
  await userAccount.login(bob);
  expect(await userAccount.changePassword({ currentPassword: "wrong", newPassword: "second one" })).toEqual({
    success: false,
    error: "INVALID_PASSWORD",
  });
  const change = { currentPassword: bob.password, newPassword: "second one" };
  expect(await userAccount.changePassword(change)).toEqual({ success: true });
  expect(await userAccount.verifySession()).toMatchObject({ valid: true });
  localStorage.setItem(STORE, firstDevice);
  expect(await userAccount.verifySession()).toEqual({ valid: false });
  expect(userAccount.getLocalSession()).toBeNull();

  const letter = vi.spyOn(console, "info").mockReturnValue();
  expect(await userAccount.requestPasswordReset(" Bob@example.org ")).toEqual({ success: true });
  expect(await userAccount.requestPasswordReset("nobody@example.org")).toEqual({ success: true });
  expect(letter).toHaveBeenCalledTimes(1);
  const [code = ""] = /\d{6}/.exec(String(letter.mock.calls[0])) ?? [];
  letter.mockRestore();
  const reset = { email: bob.email, newPassword: "third one" };
  const wrong = code === "000000" ? "000001" : "000000";
  expect(await userAccount.resetPassword({ ...reset, code: wrong })).toMatchObject({
    error: "invalid_or_expired",
  });
  expect(await userAccount.resetPassword({ ...reset, code })).toEqual({ success: true });
  expect(await userAccount.resetPassword({ ...reset, code })).toMatchObject({ error: "invalid_or_expired" });
  expect(await userAccount.login({ ...bob, password: "second one" })).toMatchObject({ success: false });
  expect(await userAccount.login({ ...bob, password: "third one" })).toMatchObject({ success: true });
});

test("after five wrong guesses an address waits, however many codes it asks for", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  await userAccount.register({ username: "eve", email: "eve@example.org", password: "x" });
  const letter = vi.spyOn(console, "info").mockReturnValue();
  const { requestBackend } = await import("#/platform/backend");
  const askForCode = async (email: string) => {
    await requestBackend("POST", "/account/request-reset", { body: { email } });
    return /\d{6}/.exec(String(letter.mock.lastCall))![0];
  };
  const guess = (code: string) =>
    userAccount.resetPassword({ email: "eve@example.org", code, newPassword: "y" });
  const MINUTE = 60_000;
  await askForCode("eve@example.org");
  for (let i = 0; i < 5; i++) expect(await guess("nope")).toMatchObject({ error: "invalid_or_expired" });
  vi.setSystemTime(Date.now() + 10 * MINUTE);
  const code = await askForCode("EVE@example.org");
  expect(await guess(code)).toMatchObject({ error: "too_many_attempts" });
  vi.setSystemTime(Date.now() + 6 * MINUTE);
  expect(await guess(code)).toEqual({ success: true });
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test("an account joins what its devices have", async () => {
  const cy = { username: "cy_", email: "cy@example.org", password: "x" };
  await userAccount.register(cy);
  const hat = { item_type: "accessory", item_id: "hat", unlocked_at: "2026-01-01T00:00:00.000Z" };
  await userAccount.syncAvatarUnlocks([hat]);
  await userAccount.syncProfile({ userName: "Cy" });
  const achieved = (id: string, day: number) => ({ id, unlockedAt: `2026-01-0${day}T00:00:00.000Z` });
  await userAccount.syncAchievements({ achievements: [achieved("first", 1)], xp: 500, titles: [] });
  expect(await userAccount.adoptSeasonIdentity("phone")).toMatchObject({ identity: "phone" });

  takeNewDevice();
  await userAccount.login(cy);
  expect(await userAccount.getProfile()).toEqual({ userName: "Cy" });
  const later = { ...hat, unlocked_at: "2026-02-02T00:00:00.000Z" };
  expect(await userAccount.syncAvatarUnlocks([later])).toEqual({ success: true, items: [hat] });
  const sent = { achievements: [achieved("first", 5), achieved("second", 6)], xp: 20, titles: [] };
  expect(await userAccount.syncAchievements(sent)).toMatchObject({
    data: { achievements: [achieved("first", 1), achieved("second", 6)], xp: 500 },
  });
  expect(await userAccount.adoptSeasonIdentity("tablet")).toMatchObject({ identity: "phone" });
  expect(await userAccount.getSeasonIdentity()).toEqual({ success: true, identity: "phone" });
  expect(await userAccount.linkKestrune("123")).toEqual({ success: false, error: "invalid_code" });
});

test("signed out, nothing is asked; offline, nothing is thrown", async () => {
  const ask = vi.spyOn(globalThis, "fetch");
  const notLoggedIn = { success: false, error: "Not logged in" };
  expect(await userAccount.syncProfile({})).toEqual(notLoggedIn);
  expect(await userAccount.syncAvatarUnlocks("no list" as never)).toEqual(notLoggedIn);
  expect(await userAccount.changePassword({ currentPassword: "a", newPassword: "b" })).toEqual(notLoggedIn);
  expect(await userAccount.getAvatarUnlocks()).toEqual({ success: false, items: [] });
  expect(await userAccount.getProfile()).toBeNull();
  expect(await userAccount.verifySession()).toEqual({ valid: false });
  expect(await userAccount.logout()).toEqual({ success: true });
  expect(ask).not.toHaveBeenCalled();

  ask.mockRejectedValue(new TypeError("Failed to fetch"));
  expect(await userAccount.register(ADA)).toEqual({ success: false, error: "Failed to fetch" });
  ask.mockResolvedValue(new Response("<h1>Bad gateway", { status: 502 }));
  expect(await userAccount.register(ADA)).toEqual({ success: false, error: "Network error" });
  ask.mockRestore();
});

test("an answer for somebody who has signed out meanwhile is nobody's", async () => {
  await userAccount.register({ username: "gil", email: "gil@example.org", password: "x" });
  await userAccount.syncProfile({ userName: "Gil" });
  const asked = userAccount.getProfile();
  await userAccount.logout();
  expect(await asked).toBeNull();
});

test("being offline ends no session", async () => {
  await userAccount.register({ username: "dora", email: "dora@example.org", password: "x" });
  const ask = vi.spyOn(globalThis, "fetch").mockRejectedValueOnce(new TypeError("Failed to fetch"));
  expect(await userAccount.verifySession()).toEqual({ valid: false });
  ask.mockResolvedValueOnce(new Response("<h1>Bad gateway", { status: 502 }));
  expect(await userAccount.verifySession()).toEqual({ valid: false });
  ask.mockRestore();
  expect(await userAccount.verifySession()).toMatchObject({ valid: true });
});

test("accounts of the first kind still open", async () => {
  const sent: unknown[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url, options) => {
    if ((url as string).includes("/lookup/")) return Response.json({ salt: "ab12", hash_version: "v1" });
    sent.push(JSON.parse(options?.body as string));
    return Response.json({ error: "ACCOUNT_SUSPENDED" }, { status: 403 });
  });
  expect(await userAccount.login({ username: "Old", password: "abc" })).toMatchObject({
    error: "ACCOUNT_SUSPENDED",
  });
  const { sha256Hex } = await import("#/lib/crypto/digest");
  expect(sent).toMatchObject([{ username: "old", password_hash: await sha256Hex("abcab12") }]);
  vi.restoreAllMocks();
});
