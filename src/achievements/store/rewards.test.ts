import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { startLocalBackend } from "../../../tests/localBackend";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let createRewards: typeof import("./rewards").createRewards;
let readUserSession: typeof import("#/account/session").readUserSession;
let storeUserSession: typeof import("#/account/session").storeUserSession;
const service = globalThis.fetch;
/** The paths that were asked, with the status of each answer. */
let asked: string[];
let answerInstead: ((path: string) => Response | undefined) | undefined;
const balance = () =>
  (JSON.parse(localStorage.getItem("quillaby_pending_quillets") ?? "{}") as { newBalance?: number })
    .newBalance;

beforeAll(async () => {
  backend = await startLocalBackend();
  vi.stubGlobal("fetch", async (url: string, options: RequestInit) => {
    const path = new URL(url).pathname;
    const answer = answerInstead?.(path) ?? (await service(url, options));
    asked.push(`${path} ${answer.status}`);
    return answer;
  });
  ({ createRewards } = await import("./rewards"));
  ({ readUserSession, storeUserSession } = await import("#/account/session"));
  vi.spyOn(console, "info").mockReturnValue();
  vi.spyOn(console, "error").mockReturnValue();
});
afterAll(() => backend.stop());

let people = 0;
beforeEach(async () => {
  asked = [];
  answerInstead = undefined;
  localStorage.clear();
  const { userAccount } = await import("#/bridge/userAccount");
  const name = `ada_${++people}`;
  const account = { username: name, email: `${name}@example.org`, password: "gänseblümchen 7" };
  const answer = await userAccount.register(account);
  if (!answer.success) throw new Error(answer.error);
  storeUserSession({ ...answer.session, user: answer.user });
  asked = [];
});

test("each reward is paid once, whichever way it is claimed", async () => {
  const rewards = createRewards();
  await rewards.claim("first_entry");
  expect(balance()).toBe(5);
  await rewards.claim("first_entry");
  await Promise.all([rewards.claimAll(["first_entry", "entries_10"]), rewards.claimAll(["first_entry"])]);
  expect(balance()).toBe(10);
  expect(asked.filter((line) => line.includes("batch"))).toHaveLength(2);
  await rewards.claimAll(["first_entry", "entries_10"]);
  expect(asked.filter((line) => line.includes("batch"))).toHaveLength(2);
});

test.each([
  ["the network is gone", () => Promise.reject(new TypeError("Failed to fetch")) as never],
  ["the service is down", () => new Response("{}", { status: 503 })],
  ["something else answers", () => new Response("<html>Hotel WLAN</html>")],
])("what is earned while %s is claimed later", async (_name, failure) => {
  const rewards = createRewards();
  await rewards.claimAll(["first_entry"]);
  expect(balance()).toBe(5);

  answerInstead = failure;
  await rewards.claim("streak_10");
  await rewards.claimAll(["first_entry", "streak_10"]);
  answerInstead = undefined;
  await rewards.claimAll(["first_entry", "streak_10"]);
  expect(balance()).toBe(15);
});

test("a refused session ends, a newer one doesn't", async () => {
  const old = readUserSession();
  storeUserSession({ token: "expired" });
  answerInstead = () => {
    if (old) storeUserSession(old);
    return undefined;
  };
  await createRewards().claim("first_entry");
  expect(asked).toEqual(["/achievements/unlock 401"]);
  expect(readUserSession()).toEqual(old);

  answerInstead = undefined;
  storeUserSession({ token: "expired" });
  await createRewards().claimAll(["first_entry"]);
  expect(readUserSession()).toBeNull();
  expect(Object.keys(localStorage).join()).not.toContain("retro_rewards");
});
