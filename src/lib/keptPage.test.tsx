import { expect, test, vi } from "vitest";
import { inTurnAcrossWindows } from "./queue";
import { browserFiles } from "#/platform/browserFiles";

const leave = () => dispatchEvent(new PageTransitionEvent("pagehide", { persisted: true }));

/** Somebody still holds words: otherwise the page would be loaded anew. */
function comeBack(): void {
  addEventListener("beforeunload", (event) => event.preventDefault(), { once: true });
  dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
}

const answer = <T,>(request: IDBRequest<T>) =>
  new Promise<T>((resolve) => {
    request.onsuccess = () => resolve(request.result);
  });

test("while the browser keeps a page, others read the files; what it was storing has failed", async () => {
  const data = browserFiles("data");
  await data.write("store/a", "before");
  const { transaction } = IDBDatabase.prototype;
  const begin = vi.spyOn(IDBDatabase.prototype, "transaction");
  const begun = new Promise<void>((resolve) =>
    begin.mockImplementation(function (this: IDBDatabase, ...given) {
      queueMicrotask(resolve);
      return transaction.apply(this, given);
    }),
  );
  const brokenOff = data.write("store/a", "broken off").catch(() => "failed");
  await begun;
  begin.mockRestore();
  leave();
  const later = data.write("store/a", "later");
  expect(await brokenOff).toBe("failed");
  const otherWindow = await answer(indexedDB.open("quillaby-files"));
  const contents = otherWindow.transaction("contents").objectStore("contents");
  expect(await answer(contents.get("data/store/a"))).toBe("before");

  comeBack();
  await later;
  expect(await data.readText("store/a")).toBe("later");
});

test("a kept page has no turn, nor gets one", async () => {
  const inTurn = <T,>(task: () => Promise<T>) => inTurnAcrossWindows("test", task);
  let begin = () => undefined as void;
  const begun = new Promise<void>((resolve) => (begin = resolve));
  const cut = inTurn(() => {
    begin();
    return new Promise(() => undefined);
  }).catch(() => "failed");
  const waiting = inTurn(async () => "had a turn").catch(() => "failed");
  await begun;
  leave();
  const later = inTurn(async () => "had a turn");
  expect([await cut, await waiting]).toEqual(["failed", "failed"]);
  expect(await navigator.locks.request("quillaby:test", async () => "free")).toBe("free");
  comeBack();
  expect(await later).toBe("had a turn");
});
