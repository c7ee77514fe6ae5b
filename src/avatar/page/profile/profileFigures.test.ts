import { expect, test } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { globePoints } from "../globe/globePoints";
import { computeProfileStats, formatDistance, globeEntries } from "./profileFigures";

const now = new Date("2025-03-09T12:00");
const entry = (daysAgo: number, rest: Partial<JournalEntry> = {}): JournalEntry => {
  const createdAt = new Date(2025, 2, 9 - daysAgo, 10).toISOString();
  return { id: `day-${daysAgo}`, title: "", content: "", createdAt, updatedAt: createdAt, ...rest };
};

test("the gratitude form counts what one is grateful for, every other entry its text as it is stored", () => {
  const wordsOf = (content: string) => computeProfileStats([entry(0, { content })], now).totalWords;
  const form = { gratitude: ["the soup", "", "three quiet hours"], goodDeed: "carried the shopping" };
  expect(wordsOf(JSON.stringify({ __mode: "quillaby", data: form }))).toBe(5);
  expect(wordsOf("<p>Hello world</p>")).toBe(2);
  expect(wordsOf('{"__mode": "weekly", "best": "the sea"}')).toBe(5);
  expect(wordsOf("")).toBe(0);
});

test("figures of a journey", () => {
  const entries = [
    entry(1, { distanceFromHome: 600, country: "Portugal" }),
    entry(2, { distanceFromHome: 399.6, country: "Portugal" }),
    entry(4, { distanceFromHome: -5, country: "" }),
  ];
  expect(computeProfileStats(entries, now)).toEqual({
    totalEntries: 3,
    currentStreak: 2,
    totalWords: 0,
    totalDistance: 999.6,
    countriesCount: 1,
  });
  expect([0, 999.6, 1000, 12_345].map((distance) => formatDistance(distance, "en-US"))).toEqual([
    "0",
    "1000",
    "1.0k",
    "12.3k",
  ]);
});

test("entries of one town share the newest one's point; without a place there is none", () => {
  const at = (daysAgo: number, latitude: unknown, longitude: unknown) =>
    entry(daysAgo, { latitude, longitude } as Partial<JournalEntry>);
  const written = globeEntries(
    [at(0, 52.52, 13.4), at(1, 38.7, -9.1), at(2, 52.45, 13.45), at(3, 0, 0), at(4, "52", 13), entry(5)],
    { untitled: "Untitled", unknownPlace: "Unknown" },
  );
  expect(written.map(({ id }) => id)).toEqual(["day-0", "day-1", "day-2"]);
  expect(written[0]).toMatchObject({ title: "Untitled", locationName: "Unknown" });
  expect(globePoints(written).map((point) => point.entry.id)).toEqual(["day-0", "day-1"]);
});
