import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { decodeHtmlEntities, generateAutoTitle } from "./autoTitle";

beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 0, 15, 12) }));
afterEach(() => void vi.useRealTimers());

const DATE = "January 15, 2026 – Journal";

test.each([
  ["first_sentence", "<p>Soup today. And a long call.</p>", "Soup today."],
  ["first_sentence", "<p>Tom &amp; Mum</p>", "Tom & Mum"],
  ["first_sentence", "Dear diary<div>today I <b>slept</b></div>", "Dear diary"],
  ["first_sentence", "<div><br></div><ul><li>Soup\n and bread</li><li>Tea</li></ul>", "Soup and bread"],
  [
    "first_sentence",
    "It began while I was on the bridge, one flake and then many",
    "It began while I was on the bridge,...",
  ],
  ["first_sentence", `${"x".repeat(41)}`, `${"x".repeat(37)}...`],
  ["first_sentence", "x".repeat(40), "x".repeat(40)],
  ["first_sentence", "<p><br></p>", DATE],
  ["first_sentence", "... and then", DATE],
  ["date_type", "text", DATE],
  ["custom", "text", "My Diary"],
  ["none", "text", ""],
])("%s of %s is %s", (mode, content, title) => {
  expect(generateAutoTitle(mode, content, "journal", "My Diary", "en")).toBe(title);
});

test("date and type in the user's language", () => {
  expect(generateAutoTitle("date_type", "", "journal", "", "de")).toBe("15. Januar 2026 – Journal");
  expect(generateAutoTitle("custom", "", "quillaby", "", "es")).toBe("15 de enero de 2026 – Quillaby");
});

test("signs written as entities, in two steps where they were written in two", () => {
  expect(decodeHtmlEntities("&amp;lt;&nbsp;&#8230;&#x41;&HELLIP;")).toBe("< …A…");
});
