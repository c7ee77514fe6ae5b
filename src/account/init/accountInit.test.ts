import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { startLocalBackend } from "../../../tests/localBackend";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let session: typeof import("../session");
let createAccountInit: typeof import("./accountInit").createAccountInit;
const service = globalThis.fetch;
let asked: { path: string; token?: string }[];
/** The session as it was opened. */
let opened: { token: string; expires_at?: string };

const DAY_MS = 86_400_000;
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();

beforeAll(async () => {
  backend = await startLocalBackend();
  vi.stubGlobal("fetch", async (url: string, options: RequestInit) => {
    const { token } = JSON.parse((options.body as string | undefined) ?? "{}") as { token?: string };
    asked.push({ path: new URL(url).pathname, ...(token ? { token } : {}) });
    return service(url, options);
  });
  const { userAccount } = await import("#/bridge/userAccount");
  const { leaderboard } = await import("#/bridge/leaderboard");
  window.api = { userAccount, leaderboard } as unknown as Bridge;
  session = await import("../session");
  ({ createAccountInit } = await import("./accountInit"));
  for (const level of ["info", "warn", "error"] as const) vi.spyOn(console, level).mockReturnValue();
});
afterAll(() => backend.stop());

let people = 0;
beforeEach(async () => {
  localStorage.clear();
  asked = [];
  const username = `ada_${++people}`;
  const account = { username, email: `${username}@example.org`, password: "x" };
  const answer = await window.api.userAccount.register(account);
  if (!answer.success) throw new Error(answer.error);
  opened = answer.session;
  session.storeUserSession({ ...opened, user: answer.user });
  asked = [];
});

const openWith = async (expires_at: string | undefined) => {
  session.storeUserSession({ ...session.readUserSession()!, expires_at });
  const init = createAccountInit();
  await init.refresh();
  return init.store.get();
};

test.each([
  ["ends in 6.9 days", inDays(6.9), true],
  ["ends in 7 days", inDays(7.001), false],
  ["has ended", inDays(-1), false],
  ["names no end", undefined, false],
  ["names a wrong one", "soon", false],
])("a session that %s: renewed %#", async (_name, expires_at, isRenewed) => {
  const { data, isInitialized, isLoading } = await openWith(expires_at);
  expect(data).toMatchObject({ quilletsBalance: 0 });
  expect([isInitialized, isLoading]).toEqual([true, false]);
  const { token } = session.readUserSession()!;
  expect(token !== opened.token).toBe(isRenewed);
  expect(await window.api.userAccount.getLocalSession()).toMatchObject({ token });
  // What is under way with the old token still works.
  expect(asked.at(-1)).toEqual({ path: "/account/init", token: opened.token });
});

test("signing out ends a renewed session with every token that it had", async () => {
  await openWith(inDays(3));
  const { token } = session.readUserSession()!;
  session.signOut();
  await vi.waitFor(() => expect(asked.at(-1)).toEqual({ path: "/account/logout", token }));
  const isKnown = async (one: string) =>
    (
      await service(`${backend.address}/account/verify`, {
        method: "POST",
        headers: { "Content-Type": "application/json" },
        body: JSON.stringify({ token: one }),
      })
    ).ok;
  await vi.waitFor(async () => expect(await isKnown(token)).toBe(false));
  expect(await isKnown(opened.token)).toBe(false);
});

test("signed out, nothing is asked; a refusal keeps what was known", async () => {
  const init = createAccountInit();
  await init.refresh();
  const { data } = init.store.get();
  expect(data).not.toBeNull();
  session.storeUserSession({ ...session.readUserSession()!, token: "unknown" });
  await init.refresh();
  expect(init.store.get()).toMatchObject({ data, error: "Session expired" });

  session.storeUserSession(null);
  asked = [];
  await init.refresh();
  expect(asked).toEqual([]);
  expect(init.store.get().isInitialized).toBe(true);
});
