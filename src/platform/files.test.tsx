import { expect, test, vi } from "vitest";
import { browserFiles } from "./browserFiles";

const text = (bytes: Uint8Array | undefined) => new TextDecoder().decode(bytes);

test("files are kept by area and folder, with a revision that grows", async () => {
  const data = browserFiles("data");
  const cache = browserFiles("cache");
  await data.write("media/a.jpg", new Uint8Array([1, 2]));
  await data.write("media/deep/b.jpg", "b");
  await data.write("media-other/c.jpg", "c");
  await cache.write("media/a.jpg", "cache");
  expect(await data.list("media")).toEqual(["a.jpg"]);
  expect(await data.read("media/a.jpg")).toEqual(new Uint8Array([1, 2]));
  expect(await data.read("media/none")).toBeUndefined();

  const before = await data.revision("media/a.jpg");
  await data.append("media/a.jpg", new Uint8Array([3]));
  expect([await data.size("media/a.jpg"), await data.revision("media/a.jpg")]).toEqual([3, before + 1]);
  await data.move("media/a.jpg", "media/z.jpg");
  await expect(data.move("media/a.jpg", "media/y.jpg")).rejects.toThrow("No such file");
  expect([await data.delete("media/a.jpg"), await data.delete("media/z.jpg")]).toEqual([false, true]);

  await data.removeFolder("media");
  expect(await data.read("media/deep/b.jpg")).toBeUndefined();
  expect([text(await data.read("media-other/c.jpg")), text(await cache.read("media/a.jpg"))]).toEqual([
    "c",
    "cache",
  ]);
});

test("a page that the browser keeps holds up nobody, and what it was storing has failed", async () => {
  const data = browserFiles("data");
  await data.write("store/a", "before");
  const openOther = () =>
    new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open("quillaby-files");
      request.onsuccess = () => resolve(request.result);
    });
  /** Reads as another window does, which knows nothing of this page's rest. */
  const readElsewhere = async () => {
    const contents = (await openOther()).transaction("contents").objectStore("contents");
    return new Promise((resolve) => {
      const request = contents.get("data/store/a");
      request.onsuccess = () => resolve(request.result);
    });
  };
  const turn = (name: "pagehide" | "pageshow") =>
    dispatchEvent(new PageTransitionEvent(name, { persisted: true }));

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
  turn("pagehide");
  const later = data.write("store/a", "later");
  expect(await brokenOff).toBe("failed");
  expect(await readElsewhere()).toBe("before");

  // Somebody still holds words: otherwise the page would be loaded anew.
  addEventListener("beforeunload", (event) => event.preventDefault(), { once: true });
  turn("pageshow");
  await later;
  expect(await data.readText("store/a")).toBe("later");
});
