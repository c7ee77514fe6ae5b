import { expect, test } from "vitest";
import { credentials } from "./credentials";

test("a secret is kept, replaced and deleted, and nothing readable of it lies in the browser", async () => {
  expect(await credentials.read("key")).toBeUndefined();
  await credentials.store("key", "first");
  await credentials.store("key", "a secret of mine");
  expect(await credentials.read("key")).toBe("a secret of mine");
  expect(JSON.stringify([localStorage, sessionStorage])).not.toContain("secret of mine");

  const database = await new Promise<IDBDatabase>((resolve) => {
    const opening = indexedDB.open("quillaby-credentials");
    opening.onsuccess = () => resolve(opening.result);
  });
  const kept = await new Promise<Record<string, unknown>>((resolve) => {
    const request = database.transaction("secrets").objectStore("secrets").get("key");
    request.onsuccess = () => resolve(request.result as Record<string, unknown>);
  });
  database.close();
  expect(JSON.stringify(kept)).not.toContain("secret");
  await expect(crypto.subtle.exportKey("raw", kept.key as CryptoKey)).rejects.toThrow();

  await credentials.delete("key");
  expect(await credentials.read("key")).toBeUndefined();
});
