import { beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { connectKestrune, disconnectKestrune, readKestruneHash, refreshKestruneLink } from "./kestrune";

/** The link as the service knows it. */
let onAccount: string | null;
let isReachable: boolean;
let user: { id: number } | null;

const ask = <T extends object>(answer: () => T) =>
  vi.fn(async () =>
    isReachable ? { success: true, ...answer() } : { success: false, error: "Network error" },
  );

beforeEach(() => {
  localStorage.clear();
  onAccount = "abc";
  isReachable = true;
  user = { id: 1 };
  window.api = {
    userAccount: {
      getLocalSession: () => user && { token: "t", user },
      getKestruneLink: ask(() => ({ kestruneHash: onAccount })),
      linkKestrune: ask(() => ({ kestruneHash: (onAccount = "new") })),
      unlinkKestrune: ask(() => ({ kestruneHash: (onAccount = null) })),
    },
  } as unknown as Bridge;
});

test("a link that was ended offline stays ended, and ends on the account once it can", async () => {
  expect(await refreshKestruneLink()).toBe("abc");
  isReachable = false;
  await disconnectKestrune();
  expect(await refreshKestruneLink()).toBeNull();
  expect(onAccount).toBe("abc");

  // Another account's link is no business of this one.
  isReachable = true;
  user = { id: 2 };
  expect(await refreshKestruneLink()).toBe("abc");
  expect(onAccount).toBe("abc");

  user = { id: 1 };
  expect(await refreshKestruneLink()).toBeNull();
  expect(onAccount).toBeNull();
});

test("a new link isn't taken away by the old one's end", async () => {
  isReachable = false;
  await disconnectKestrune();
  isReachable = true;
  expect(await connectKestrune("123456")).toEqual({ success: true });
  expect(await refreshKestruneLink()).toBe("new");
  expect(onAccount).toBe("new");
});

test("an answer that comes after the sign-out links nothing", async () => {
  let answer: (link: { success: true; kestruneHash: string }) => void = () => undefined;
  window.api.userAccount.getKestruneLink = () => new Promise((resolve) => (answer = resolve));
  const asked = refreshKestruneLink();
  await vi.waitFor(() => expect(answer.length).toBe(1));
  user = null;
  answer({ success: true, kestruneHash: "abc" });
  await asked;
  expect(readKestruneHash()).toBeNull();
});
