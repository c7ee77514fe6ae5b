/*
 * Tests signing in with Apple over HTTP, against a local backend that takes a key pair made here
 * for Apple's. identityToken signs the claims, ask posts them, and the tests look at the status,
 * user and error that return. One backend serves all tests, so accounts stay from one to the next
 * and each test uses subs of its own.
 */
import { createSign, generateKeyPairSync } from "node:crypto";
import { afterAll, beforeAll, expect, test } from "vitest";
import { startLocalBackend } from "../tests/localBackend";

const apple = generateKeyPairSync("rsa", { modulusLength: 2048 });
/**
 * The backend isn't told of this pair, so what it signs must be refused although the header names
 * "k1".
 */
const stranger = generateKeyPairSync("rsa", { modulusLength: 2048 });

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
beforeAll(async () => {
  // Only the public half goes to the backend, under the kid that identityToken writes in its
  // headers.
  backend = await startLocalBackend({
    appleKeys: [{ ...apple.publicKey.export({ format: "jwk" }), kid: "k1" }],
  });
});
afterAll(() => backend.stop());

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString("base64url");

function identityToken(claims: object, { key = apple.privateKey, alg = "RS256" } = {}): string {
  // The exp claim counts seconds, while Date.now() gives milliseconds.
  const inAnHour = Math.floor(Date.now() / 1000) + 3600;
  // The given claims come last, so a test can override a default, as with exp: 1.
  const all = { iss: "https://appleid.apple.com", aud: "app.quillaby.journal", exp: inAnHour, ...claims };
  const signed = `${encode({ kid: "k1", alg })}.${encode(all)}`;
  return `${signed}.${createSign("RSA-SHA256").update(signed).sign(key, "base64url")}`;
}

/**
 * Each request also sends an address outside the token. It must have no effect: the first test
 * expects the signed one.
 */
async function ask(path: string, identity_token: string, token?: string) {
  const answer = await fetch(backend.address + path, {
    method: "POST",
    headers: { "Content-Type": "application/json", ...(token ? { Authorization: `Bearer ${token}` } : {}) },
    body: JSON.stringify({ identity_token, email: "victim@example.org" }),
  });
  const body = (await answer.json()) as {
    user?: { id: string; username: string; email: string };
    session?: { token: string };
    error?: string;
  };
  return { status: answer.status, ...body };
}

test("Apple's signed word opens the same account each time, and nobody else's does", async () => {
  const ada = { sub: "a", email: "Ada.Lovelace@example.org" };
  const first = await ask("/account/apple", identityToken(ada));
  expect(first.user).toMatchObject({ username: "adalovelace", email: "ada.lovelace@example.org" });
  // Apple tells the address only once.
  expect((await ask("/account/apple", identityToken({ sub: "a" }))).user).toEqual(first.user);

  // Each of these but the last spoils one thing only. The one with alg "none" even has a good
  // signature, so its header alone must get it refused.
  for (const forged of [
    identityToken(ada, { key: stranger.privateKey }),
    identityToken(ada, { alg: "none" }),
    identityToken({ ...ada, aud: "another.app" }),
    identityToken({ ...ada, iss: "https://example.org" }),
    identityToken({ ...ada, exp: 1 }),
    "a.b.c",
  ])
    expect(await ask("/account/apple", forged)).toMatchObject({ status: 401, error: "apple_failed" });
});

test("an Apple id belongs to one account", async () => {
  const bea = await ask("/account/apple", identityToken({ sub: "b", email: "bea@example.org" }));
  const cy = await ask("/account/apple", identityToken({ sub: "c", email: "cy@example.org" }));
  const link = (sub: string) => ask("/account/apple-link", identityToken({ sub }), cy.session?.token);
  expect(await link("b")).toMatchObject({ status: 409, error: "apple_already_linked" });
  // This puts "d" in place of "c" on Cy's account, which is why signing in as "d" then opens it.
  expect(await link("d")).toMatchObject({ status: 200 });
  expect((await ask("/account/apple", identityToken({ sub: "d" }))).user).toEqual(cy.user);
  expect(bea.user?.id).not.toBe(cy.user?.id);
});
