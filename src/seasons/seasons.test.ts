/*
 * Runs the seasons store against a local backend, through a wrapped fetch where a test can set
 * onTheWay to replace, hold back or lose single answers. Backend and modules are set up once,
 * while storage and the open stores are cleared around each test. Opening several stores on the
 * same storage plays several windows, or a page that is loaded again.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { startLocalBackend } from "../../tests/localBackend";
import type { SeasonsValue } from "./context";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let createSeasons: typeof import("./seasons").createSeasons;
let accountSync: typeof import("./accountSync");
let session: typeof import("#/account/session");
/**
 * Taken before beforeAll replaces fetch; read later, it would be the stub, which would then call
 * itself without end.
 */
const service = globalThis.fetch;
/** Changes the way of a request; without an answer it goes on as usual. */
let onTheWay: ((path: string, reach: () => Promise<Response>) => Promise<Response> | undefined) | undefined;

// The order counts: the backend is up and fetch is replaced before the modules are loaded, so
// whatever they read while loading already finds both.
beforeAll(async () => {
  backend = await startLocalBackend();
  vi.stubGlobal("fetch", (url: string, options: RequestInit) => {
    const reach = () => service(url, options);
    // Handlers see the path alone, so "/seasons/active" matches whatever its query holds. Without
    // a handler, or when it gives undefined, the request goes to the backend.
    return onTheWay?.(new URL(url).pathname, reach) ?? reach();
  });
  ({ createSeasons } = await import("./seasons"));
  accountSync = await import("./accountSync");
  session = await import("#/account/session");
  const { createMobileApi } = await import("#/bridge/mobileApi");
  window.api = createMobileApi();
  vi.spyOn(console, "info").mockReturnValue();
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(console, "warn").mockReturnValue();
});
afterAll(() => backend.stop());

const closing: (() => void)[] = [];
// Only the device forgets here. The backend keeps its records from test to test, so an identity
// used twice would find its old part in the season.
beforeEach(() => {
  onTheWay = undefined;
  localStorage.clear();
});
afterEach(() => {
  for (const close of closing.splice(0)) close();
});

/**
 * A storage event reaches only other windows, so a change made in this one has to be announced by
 * the event the store listens to.
 */
const setIdentity = async (identity: string) => {
  localStorage.setItem("qb_season_identity", identity);
  const { sendWindowEvent } = await import("#/lib/events");
  sendWindowEvent("quillaby:season-identity-updated");
};
let people = 0;
const somebody = () => `somebody-${++people}`;

async function open() {
  const seasons = createSeasons();
  closing.push(seasons.open());
  // isLoading starts as true and falls when a check for the current identity ends, even in a
  // failure, so tests without a network get past this too.
  await vi.waitFor(() => expect(seasons.state.get().isLoading).toBe(false));
  return { ...seasons.operations, get: seasons.state.get, lookAgain: seasons.lookAgain };
}
/**
 * The order matters: optIn needs the active season that open() has waited for, and addSeasonXp
 * gives {} without asking unless the participation is opted in.
 */
async function openJoined(points: number) {
  await setIdentity(somebody());
  const seasons = await open();
  await seasons.optIn();
  await seasons.addSeasonXp(points);
  return seasons;
}
const totalXP = async () => (await window.api.level.getUserLevel()).totalXP;

test("the offer opens once by itself, stays open, and comes back only on request", async () => {
  await setIdentity(somebody());
  // An object in place of the list is read as an empty list. declineOptIn then writes a list with
  // one id, and optIn takes it out again, which leaves the "[]" checked at the end.
  localStorage.setItem("declined_seasons", "{}");
  const first = await open();
  await first.checkForActiveSeason();
  expect(first.get().showOptInModal).toBe(true);
  first.declineOptIn();
  const later = await open();
  expect(later.get().showOptInModal).toBe(false);
  later.openOptInModal();
  expect(later.get().showOptInModal).toBe(true);
  await later.optIn();
  expect(later.get()).toMatchObject({ showOptInModal: false, participation: { opted_in: true } });
  expect(localStorage.getItem("declined_seasons")).toBe("[]");
});

test("who joins a season that has just ended is offered the next one", async () => {
  await setIdentity(somebody());
  const seasons = await open();
  const answer = (body: unknown) => Promise.resolve(Response.json(body));
  onTheWay = (path) => {
    if (path === "/seasons/opt-in") return answer({ success: false, error: "season_over" });
    // None of the tiers survives: null and the text are no records, and the third lacks
    // xp_required. The name goes because it is an object instead of text.
    const season = { id: "next", name_en: { of: "two" }, tiers: [null, "text", { tier_number: 1 }] };
    return path === "/seasons/active" ? answer({ success: true, season }) : undefined;
  };
  await seasons.optIn();
  expect(seasons.get()).toMatchObject({ activeSeason: { id: "next", tiers: [] }, showOptInModal: true });
  expect(seasons.get().activeSeason).not.toHaveProperty("name_en");
});

test("a season that wasn't found for want of an answer is found when somebody comes back", async () => {
  await setIdentity(somebody());
  onTheWay = () => Promise.reject(new TypeError("Failed to fetch"));
  const seasons = await open();
  expect(seasons.get().activeSeason).toBeNull();
  onTheWay = undefined;
  // There is no season whose end could have passed, so only the failed look before makes this one
  // ask again.
  await seasons.lookAgain();
  expect(seasons.get().activeSeason).not.toBeNull();
});

test("who has joined is in the season, also when the answer got lost", async () => {
  await setIdentity(somebody());
  const seasons = await open();
  onTheWay = (path, reach) =>
    path === "/seasons/opt-in"
      ? reach().then(() => Promise.reject(new TypeError("Failed to fetch")))
      : undefined;
  await seasons.optIn();
  expect(seasons.get()).toMatchObject({ participation: { opted_in: true }, showOptInModal: false });
});

test("another identity's part in the season is dropped, also when it comes late", async () => {
  const seasons = await openJoined(200);
  expect(seasons.get().participation).toMatchObject({ current_xp: 400 });
  let letGo = () => {};
  // Holds the request until letGo is called, so that the identity changes while
  // refreshParticipation waits. The answer then belongs to the former identity and must not bring
  // its part back.
  onTheWay = (path, reach) =>
    path.startsWith("/seasons/progress/")
      ? new Promise((resolve) => (letGo = () => resolve(reach())))
      : undefined;
  const late = seasons.refreshParticipation();
  await setIdentity(somebody());
  await vi.waitFor(() => expect(seasons.get().participation).toBeNull());
  letGo();
  await late;
  expect(seasons.get().participation).toBeNull();
});

// Three ways to get no usable answer: a rejected fetch, a status from 500 up although the body is
// JSON, and a body that isn't JSON although the status is 200.
test.each([
  ["the network is gone", () => Promise.reject(new TypeError("Failed to fetch"))],
  ["the service is down", async () => new Response(`{"success":false}`, { status: 503 })],
  ["something else answers", async () => new Response("<html>Hotel WLAN</html>")],
])("%s: what is known stays", async (_, fail) => {
  const seasons = await openJoined(200);
  const before = seasons.get();
  onTheWay = fail;
  const requests: [keyof SeasonsValue, unknown][] = [
    ["checkForActiveSeason", undefined],
    ["refreshParticipation", undefined],
    ["addSeasonXp", {}],
    ["claimReward", null],
  ];
  for (const [name, answer] of requests) {
    expect(await (seasons[name as "claimReward"] as (n: number) => unknown)(1), name).toEqual(answer);
  }
  expect(seasons.get()).toEqual(before);
});

test("a reward whose answer got lost arrives once, also after the page has died", async () => {
  const seasons = await openJoined(1300);
  const before = await totalXP();
  const claims: string[] = [];
  onTheWay = (path, reach) => {
    if (path !== "/seasons/claim-reward") return undefined;
    // Notes what storage holds at the moment of sending, which shows that a claim is written down
    // before it is sent.
    claims.push(localStorage.getItem("quillaby_season_claims")!);
    return claims.length > 1
      ? undefined
      : reach().then(() => Promise.reject(new TypeError("Failed to fetch")));
  };
  expect(await seasons.claimReward(2)).toBeNull();
  expect(await totalXP()).toBe(before);

  // Both stores open on the same stored claim, yet the two equal entries expected below allow just
  // one repeat, made while storage holds what it held at the first attempt.
  const [again, otherWindow] = await Promise.all([open(), open()]);
  await vi.waitFor(async () => expect(await totalXP()).toBe(before + 100));
  await Promise.all([again.refreshParticipation(), otherWindow.refreshParticipation()]);
  expect(claims).toEqual([claims[0], claims[0]]);
  expect(localStorage.getItem("quillaby_season_claims")).toBeNull();
  expect(await totalXP()).toBe(before + 100);
  expect(again.get().participation).toMatchObject({ tier_2_claimed: 1 });
  expect(await again.claimReward(2)).toMatchObject({ error: "already_claimed" });
});

test("on a full device nothing is claimed, so nothing is lost", async () => {
  const seasons = await openJoined(1300);
  const before = await totalXP();
  // A claim that can't be stored must not be sent. The full reward at the second attempt shows
  // that the backend hasn't given it out before.
  const write = vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  expect(await seasons.claimReward(2)).toBeNull();
  write.mockRestore();
  expect(await seasons.claimReward(2)).toEqual({ type: "xp", xp: 100 });
  expect(await totalXP()).toBe(before + 100);
});

test("a device takes over its account's identity and keeps it", async () => {
  const signIn = async (how: "register" | "login", username: string) => {
    const account = { username, email: `${username}@example.org`, password: "x" };
    const answer = await window.api.userAccount[how](account);
    if (!answer.success) throw new Error(answer.error);
    session.storeUserSession({ ...answer.session, user: answer.user });
    await accountSync.SeasonIdentitySync();
    return localStorage.getItem("qb_season_identity");
  };
  await setIdentity("first device");
  expect(await signIn("register", "ada")).toBe("first device");
  // The device's identity already belongs to ada, so bob's account gets another. Each comes back
  // on login, bob's even to a device whose storage has been emptied.
  const own = await signIn("register", "bob");
  expect(own).not.toBe("first device");
  expect(await signIn("login", "ada")).toBe("first device");
  localStorage.clear();
  expect(await signIn("login", "bob")).toBe(own);
  expect(localStorage.getItem("qb_season_identity_source")).toBe("account");
});

test("who leaves the boards stays in the season, also when the answer gets lost and an account comes later", async () => {
  const { leaveBoard } = await import("./boards/ownPlace");
  const { leaderboard, userAccount } = window.api;
  await leaderboard.register({ username: "Mira", country: "DE", xp: 0, achievement_points: 0 });
  const seasons = await open();
  await seasons.optIn();
  await seasons.addSeasonXp(100);

  // A device too full to keep the identity keeps the place.
  const write = vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await expect(leaveBoard()).rejects.toThrow("full");
  write.mockRestore();
  expect(await leaderboard.checkRegistration()).toMatchObject({ registered: true });

  let isLost = false;
  onTheWay = (path, reach) => {
    // Only the first request under /user/ loses its answer, after the backend has handled it;
    // later ones pass.
    if (isLost || !path.startsWith("/user/")) return undefined;
    isLost = true;
    return reach().then(() => Promise.reject(new TypeError("Failed to fetch")));
  };
  const otherWindow = await open();
  expect(await leaveBoard()).toBe(true);
  expect(await leaveBoard(), "in the other window").toBe(true);
  // This store was opened before the place was left. Points count double in this backend, as 200
  // gave 400 above, so 100 and 50 make the 300.
  await otherWindow.addSeasonXp(50);
  expect((await open()).get().participation).toMatchObject({ current_xp: 300 });

  await leaderboard.register({ username: "Mira again", country: "DE", xp: 0, achievement_points: 0 });
  const account = { username: "mira", email: "mira@example.org", password: "x" };
  const answer = await userAccount.register(account);
  if (!answer.success) throw new Error(answer.error);
  session.storeUserSession({ ...answer.session, user: answer.user });
  // The account's first answer gets lost, too.
  onTheWay = (path) =>
    path.endsWith("/adopt") ? Promise.reject(new TypeError("Failed to fetch")) : undefined;
  await accountSync.SeasonIdentitySync();
  onTheWay = undefined;
  await accountSync.SeasonIdentitySync();
  expect((await open()).get().participation).toMatchObject({ current_xp: 300 });
});

test("the best title is the highest, then the latest", async () => {
  await setIdentity(somebody());
  const title = (earned_title_key: string, end_date: string, text: string) => ({
    earned_title_key,
    end_date,
    [`title_${earned_title_key}_en`]: text,
  });
  // Both finals outrank "mid" in spite of its later date, and March 2026 beats December 2025,
  // hence "Star". French falls back to English, whereas German looks for its own text and finds
  // none.
  const titles = [
    title("mid", "2026-09-01", "Breeze"),
    title("final", "2025-12-01", "Gold"),
    title("final", "2026-03-01", "Star"),
  ];
  onTheWay = (path) =>
    path.startsWith("/seasons/earned-titles/")
      ? Promise.resolve(new Response(JSON.stringify({ success: true, titles })))
      : undefined;
  const seasons = await open();
  // Titles are read apart from the season check that open() waits for, so they may come later.
  await vi.waitFor(() => expect(seasons.getBestSeasonTitle("fr")).toBe("Star"));
  expect(seasons.getBestSeasonTitle("de")).toBeNull();
});
