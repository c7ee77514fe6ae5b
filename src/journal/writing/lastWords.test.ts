import { afterEach, expect, test } from "vitest";
import { createMemoryFiles } from "../../../tests/memoryFiles";
import { keepLastWords } from "./lastWords";

const PATH = "store/unsaved/one.json";

afterEach(() => localStorage.clear());

test("what isn't in its file when the page ends is there for the next, and gone once that has dealt with it", async () => {
  const { files } = createMemoryFiles();
  await files.write(PATH, "It");
  const slow = { ...files, write: () => new Promise<void>(() => undefined) };
  const ending = keepLastWords(slow);
  const before = ending.write(PATH, "It began");
  dispatchEvent(new Event("pagehide"));
  await before;
  await ending.write(PATH, "It began on the bridge");

  const next = keepLastWords(files);
  expect(await next.list("store/unsaved")).toEqual(["one.json"]);
  expect(await next.readText(PATH)).toBe("It began on the bridge");
  await next.delete(PATH);
  expect(await next.list("store/unsaved")).toEqual([]);
  expect(localStorage).toHaveLength(0);
});

test("what was thrown away as its page ended doesn't come back, and what was begun after it does", async () => {
  const { files } = createMemoryFiles();
  for (const words of ["", "It began anew"]) {
    await files.write(PATH, "It began");
    const ending = keepLastWords({ ...files, delete: () => new Promise<boolean>(() => undefined) });
    const deleted = ending.delete(PATH);
    dispatchEvent(new Event("pagehide"));
    await deleted;
    if (words) await ending.write(PATH, words);
    else await ending.delete(PATH);

    const next = keepLastWords(files);
    expect(await next.readText(PATH)).toBe(words);
    await next.delete(PATH);
    expect(await next.list("store/unsaved")).toEqual([]);
    expect(localStorage).toHaveLength(0);
  }
});

test("a page that goes on after all writes into its file again", async () => {
  const { files } = createMemoryFiles();
  const page = keepLastWords(files);
  dispatchEvent(new Event("pagehide"));
  await page.write(PATH, "It began");
  dispatchEvent(new Event("pageshow"));
  await Promise.resolve();
  await page.write(PATH, "It began on the bridge");
  expect(localStorage).toHaveLength(0);
  expect(await page.readText(PATH)).toBe("It began on the bridge");
});
