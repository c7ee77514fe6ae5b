import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { startLocalBackend } from "../../../tests/localBackend";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let createQuests: typeof import("./quests").createQuests;
const service = globalThis.fetch;
/** What becomes of a claim on its way. */
let onTheWay: (ask: () => Promise<Response>) => Promise<Response>;
let claims = 0;

beforeAll(async () => {
  backend = await startLocalBackend();
  vi.stubGlobal("fetch", (url: string, options: RequestInit) => {
    const ask = () => service(url, options);
    if (!url.endsWith("/quests/claim")) return ask();
    claims++;
    return onTheWay(ask);
  });
  ({ createQuests } = await import("./quests"));
  const { storeUserSession } = await import("#/account/session");
  const { createMobileApi } = await import("#/bridge/mobileApi");
  window.api = createMobileApi();
  vi.spyOn(console, "error").mockReturnValue();
  const account = { username: "ada", email: "ada@example.org", password: "x" };
  const answer = await window.api.userAccount.register(account);
  if (!answer.success) throw new Error(answer.error);
  storeUserSession({ ...answer.session, user: answer.user });
  const { requestBackend } = await import("#/platform/backend");
  const { token } = answer.session;
  for (let entry = 0; entry < 4; entry++)
    await requestBackend("POST", "/quests/track", { token, body: { actionType: "entry" } });
});
afterAll(() => backend.stop());

test("a quest is paid once, and what is said of a claim is true, whatever became of its answer", async () => {
  const tellBalance = vi.fn();
  const [quests, otherWindow] = [createQuests(tellBalance), createQuests(tellBalance)];
  const says = (one = quests) =>
    one.state.get().message?.text({ claimSuccess: "claimed", claimError: "failed" } as never);
  await quests.load("en");

  onTheWay = () => Promise.resolve(new Response("<html>Bad gateway</html>", { status: 502 }));
  await quests.claim("weekly_entries", "en");
  expect(says()).toBe("failed");

  onTheWay = (ask) => ask().then(() => Promise.reject(new TypeError("Failed to fetch")));
  await quests.claim("weekly_entries", "en");
  expect(says()).toBe("+20 claimed");

  onTheWay = (ask) => ask();
  claims = 0;
  await Promise.all([quests.claim("daily_entry", "en"), quests.claim("daily_entry", "en")]);
  expect([claims, says()]).toEqual([1, "+5 claimed"]);
  await otherWindow.claim("daily_entry", "en");
  expect(says(otherWindow)).toBe("failed");
  expect(tellBalance.mock.calls).toEqual([[25]]);
  expect(otherWindow.state.get().progress).toContainEqual(
    expect.objectContaining({ questId: "daily_entry", isClaimed: true }),
  );
});
