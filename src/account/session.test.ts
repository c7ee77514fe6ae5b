import { beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { onWindowEvent } from "#/lib/events";
import {
  confirmSession,
  endSession,
  joinSessions,
  readUserSession,
  renewSession,
  signOut,
  storeUserSession,
} from "./session";

const ADA = { id: 1, username: "ada", email: "ada@example.org" };
const BOB = { id: 2, username: "bob" };
type Held = { token: string; user: { id: number; username: string } } | null;

/** What the bridge holds: the phone's answers at once, a host's later. */
let held: Held;
let loggedOut: string[];
const service = vi.fn();

beforeEach(() => {
  localStorage.clear();
  loggedOut = [];
  service.mockReset().mockResolvedValue(new Response("{}"));
  vi.stubGlobal("fetch", async (_url: string, { body }: { body: string }) => {
    loggedOut.push((JSON.parse(body) as { token: string }).token);
    return service() as Promise<Response>;
  });
  window.api = {
    userAccount: {
      getLocalSession: async () => held,
      keepSession: (session: Held) => void (held = session),
      logout: async () => {
        if (held) loggedOut.push(held.token);
        held = null;
      },
    },
  } as unknown as Bridge;
});

const tokens = () => [readUserSession()?.token, held?.token];
const signIn = (page: string | null, bridge: string | null) => {
  if (page) storeUserSession({ token: page, expires_at: "2027-01-01", user: ADA });
  held = bridge ? { token: bridge, user: ADA } : null;
};

test.each([
  ["the same token", "t1", "t1", ["t1"]],
  ["two tokens", "t2", "t1", ["t1", "t2"]],
  ["one in the page only", "t1", null, ["t1"]],
])("signing out empties both stores and ends each token once: %s", async (_name, page, bridge, ended) => {
  signIn(page, bridge);
  localStorage.setItem("qb_kestrune_link", '{"kestruneHash":"abc"}');
  const heard: string[] = [];
  const stops = (["userAccountChanged", "quillaby-user-logout"] as const).map((name) =>
    onWindowEvent(name, () => heard.push(`${name} ${JSON.stringify([readUserSession(), held])}`)),
  );
  service.mockReturnValue(new Promise(() => undefined));
  signOut();
  for (const stop of stops) stop();
  expect(heard).toEqual(["userAccountChanged [null,null]", "quillaby-user-logout [null,null]"]);
  await vi.waitFor(() => expect(loggedOut.sort()).toEqual(ended));
  expect(localStorage.getItem("qb_kestrune_link")).toBeNull();
});

test("an answer about a token changes only the store that still holds it", async () => {
  signIn("new", "old");
  await endSession("old");
  expect(tokens()).toEqual(["new", undefined]);

  signIn("old", "old");
  await renewSession("old", { token: "new", expires_at: "2028-01-01" });
  expect(tokens()).toEqual(["new", "new"]);
  expect(readUserSession()).toEqual({ token: "new", expires_at: "2028-01-01", user: ADA });
  // A late word about the old one neither ends the new one nor brings the old one back.
  await endSession("old");
  expect(await confirmSession("old", ADA)).toMatchObject({ token: "new" });
  expect(tokens()).toEqual(["new", "new"]);

  signOut();
  expect(await confirmSession("new", ADA)).toBeNull();
  expect(tokens()).toEqual([undefined, undefined]);
});

test("when the journal opens, both stores come to hold the same account", async () => {
  // After a lock only the bridge knows.
  signIn(null, "t1");
  expect(await joinSessions()).toEqual({ token: "t1", user: ADA });
  expect(tokens()).toEqual(["t1", "t1"]);

  // A restored backup brought an old token of the same account.
  signIn("t2", "t1");
  expect(await joinSessions()).toMatchObject({ token: "t2", expires_at: "2027-01-01" });
  expect(tokens()).toEqual(["t2", "t2"]);

  // It brought another account.
  held = { token: "b1", user: BOB };
  expect(await joinSessions()).toEqual({ token: "b1", user: BOB });
  expect(tokens()).toEqual(["b1", "b1"]);

  // A record that nobody can read is no session.
  held = null;
  for (const broken of ["not json", "{}", "[1]", '"text"', '{"token":7}']) {
    localStorage.setItem("quillaby_user_session", broken);
    expect(await joinSessions()).toBeNull();
    expect(localStorage.getItem("quillaby_user_session")).toBeNull();
  }
});

test("signing out while a host still looks isn't undone by its answer", async () => {
  signIn("t1", "t1");
  let answer: (session: Held) => void = () => undefined;
  window.api.userAccount.getLocalSession = () => new Promise<Held>((resolve) => (answer = resolve));
  const joining = joinSessions();
  storeUserSession(null);
  answer(held);
  await joining;
  expect(readUserSession()).toBeNull();
});

test("a host that is slow to sign out gives the session back to no window for good", async () => {
  signIn("t1", "t1");
  let end = () => {};
  const ended = new Promise<void>((resolve) => (end = resolve));
  window.api.userAccount.logout = async () => {
    await ended;
    held = null;
    return { success: true };
  };
  signOut();
  expect(readUserSession()).toBeNull();
  // Another window takes it for a lock.
  expect(await joinSessions()).toMatchObject({ token: "t1" });
  end();
  await vi.waitFor(() => expect(readUserSession()).toBeNull());
});
