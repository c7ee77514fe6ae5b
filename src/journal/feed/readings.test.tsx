import { beforeEach, expect, test, vi } from "vitest";
import type { JournalEntry } from "../entry";
import { parseEntryContent } from "../entryContent";
import { feedCardTitle } from "./feedCardTitle";
import { formatDateBox, formatFeedDateTime, readDate } from "./feedDates";
import { createSearch, forgetReadings, readAhead, readingOf, readingProgress } from "./readings";
import { averageRating, summaryLine } from "./summary";

const entry = (fields: Partial<JournalEntry>): JournalEntry => ({
  id: "1",
  title: "Snow",
  content: "<p>On the bridge</p>",
  createdAt: "2026-03-02T08:05:00",
  updatedAt: "2026-03-02T08:05:00",
  ...fields,
});

beforeEach(forgetReadings);

test("an entry is read once, and anew when its title, text or tags change", () => {
  const parse = vi.spyOn(DOMParser.prototype, "parseFromString");
  const finds = (fields: Partial<JournalEntry>, text: string) => createSearch(text)(entry(fields));
  expect(finds({}, "bridge")).toBe(true);
  // A host hands out new records each time.
  expect(finds({ tags: [] }, "snow")).toBe(true);
  expect(readingOf(entry({}))).toBe(readingOf(entry({})));
  expect(parse).toHaveBeenCalledOnce();
  expect(finds({ tags: ["winter"] }, "winter")).toBe(true);
  expect(finds({ tags: ["summer"] }, "winter")).toBe(false);
  expect(finds({ title: "Rain" }, "rain")).toBe(true);
  expect(finds({ content: "At home" }, "bridge")).toBe(false);
  parse.mockRestore();
});

test.each([
  [{ content: "<p>On the\r\nold&nbsp; bridge</p>" }, "the old bridge"],
  [{ title: "O\u00f9 vas-tu\u00a0?" }, "vas-tu ?"],
  [{ content: "<p>On the old bridge</p>" }, "the\u00a0old  bridge"],
])("words in a row are found whatever blank stands between them: %j", (fields, sought) => {
  expect(createSearch(sought)(entry(fields))).toBe(true);
});

test("structured content is never taken for markup, and pictures are cut out of a text", () => {
  const parse = vi.spyOn(DOMParser.prototype, "parseFromString");
  const content = '{"__mode":"weekly","highlights":"a <b>bold</b> week"}';
  expect(createSearch("a <b>bold")(entry({ content }))).toBe(true);
  expect(parse).not.toHaveBeenCalled();
  const picture = `<p>Before</p><img src="data:image/png;base64,${"QUJD".repeat(200_000)}"><p>after</p>`;
  expect(summaryLine(readingOf(entry({ content: picture })).summary)).toBe("Before\nafter");
  expect(Math.max(...parse.mock.calls.map(([html]) => String(html).length))).toBeLessThan(100);
  parse.mockRestore();
});

test("a search that begins before everything is read misses nothing in the end", async () => {
  const entries = Array.from({ length: 3000 }, (_, i) => entry({ id: `${i}`, content: `<p>word ${i}</p>` }));
  const clock = vi.spyOn(performance, "now");
  const search = createSearch("word");
  clock.mockReturnValue(Infinity);
  expect(entries.filter(search)).toHaveLength(0);
  clock.mockRestore();
  const before = readingProgress.get().steps;
  readAhead(entries);
  await expect.poll(() => entries.filter(createSearch("word 2999")).length).toBe(1);
  expect(readingProgress.get().steps).toBeGreaterThan(before);
});

test.each([
  [{}, 0],
  [null, 0],
  [{ a: 0, b: 0 }, 0],
  [{ a: 7, b: 8, c: 0 }, 7.5],
  [{ a: 8, b: 8, c: 9 }, 8.3],
])("the average of %j is %d", (ratings, average) => expect(averageRating(ratings)).toBe(average));

test("dates and titles in each language's way", () => {
  const date = { createdAt: "2026-03-02T08:05:00" };
  expect(formatFeedDateTime(date, "en")).toBe("Monday, March 2 • 08:05 AM");
  expect(formatFeedDateTime(date, "fr")).toBe("lundi 2 mars • 08:05");
  expect(formatFeedDateTime(date, "de")).toBe("Montag, 2. März • 08:05");
  expect(formatDateBox(readDate(date), "de")).toEqual({ weekday: "MO", day: "02" });

  const texts = { "feed.monthNames": ["January", "February", "March"] } as Record<string, unknown>;
  const language = { lang: "de", t: ((key: string) => texts[key] ?? key) as never };
  const title = (content: string) => feedCardTitle("My own", parseEntryContent(content), language);
  expect(title('{"__mode":"monthly","month":"2025-03"}')).toBe("feed.monthlyCheck: March 2025");
  expect(title('{"__mode":"weekly","weekStart":"2026-03-29"}')).toBe(
    "feed.weeklyReflection: 29. März - 4. Apr.",
  );
  expect(title('{"__mode":"weekly"}')).toBe("My own");
});
