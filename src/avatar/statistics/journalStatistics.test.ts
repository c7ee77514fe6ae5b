import { expect, test } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { journalStatistics } from "./journalStatistics";

const entry = (time: string, more: Partial<JournalEntry> = {}): JournalEntry => {
  const createdAt = new Date(time).toISOString();
  return { id: time, title: "", content: "", createdAt, updatedAt: createdAt, ...more };
};
const gratitude = (...items: string[]) =>
  JSON.stringify({ __mode: "quillaby", data: { gratitude: items, highlight: "not counted" } });

test("an empty journal has no favourite of anything", () => {
  const figures = journalStatistics([], new Date("2025-02-10T12:00"));
  expect(figures).toMatchObject({ totalWords: 0, longestStreak: 0, brokenStreaks: 0, moods: [] });
  expect(figures).toMatchObject({
    mostActiveDay: undefined,
    journeyStarted: undefined,
    highestMonth: undefined,
  });
  expect(figures.recentMonths.map(({ firstDay }) => firstDay.getMonth() + 1)).toEqual([9, 10, 11, 12, 1, 2]);
});

test("each kind of entry gives its words, thanks and media", () => {
  const week = {
    __mode: "weekly",
    week: "2025-W10",
    weekStart: "2025-03-02",
    rating: 8,
    highlights: "two words",
  };
  const figures = journalStatistics([
    entry("2025-03-07T20:00", {
      content: gratitude("my best friend", "family and friends", "palm trees", " "),
    }),
    entry("2025-03-06T20:00", { content: JSON.stringify(week) }),
    entry("2025-03-05T20:00", {
      content: "<p>three words here</p>",
      media: (["image", "image", "audio"] as const).map((type) => ({ type, path: "", name: "", mime: "" })),
    }),
    entry("2025-03-04T20:00", { content: "{not quite JSON" }),
  ]);
  expect(figures).toMatchObject({ totalWords: 8 + 5 + 3 + 3, totalImages: 2, totalAudio: 1 });
  expect(figures).toMatchObject({ gratefulForFriends: 3, gratefulForFamily: 1 });
});

test("streaks that ended are counted once writing has begun anew", () => {
  const on = (...days: number[]) =>
    journalStatistics(days.map((day) => entry(`2025-03-0${day}T20:00`)).reverse());
  expect(on(1, 2, 3, 5, 6)).toMatchObject({ longestStreak: 3, brokenStreaks: 1 });
  expect(on(1, 3)).toMatchObject({ longestStreak: 1, brokenStreaks: 0 });
  expect(on(1, 2, 4, 6, 7, 9)).toMatchObject({ longestStreak: 2, brokenStreaks: 2 });
});

test("weeks begin on Sunday; among equals the latest week and month and the earliest weekday win", () => {
  const figures = journalStatistics([
    entry("2025-02-07T20:00", { mood: "calm" }), // Friday
    entry("2025-01-06T20:00", { mood: "calm" }), // Monday
    entry("2025-01-05T00:10", { mood: "happy" }), // Sunday
    entry("2025-01-04T23:50", { mood: "sad" }), // Saturday
    entry("2024-12-30T20:00", { mood: "sad" }), // Monday
    entry("2024-12-27T20:00", { mood: "exhilarated" }), // Friday
  ]);
  expect(figures.mostActiveDay).toBe(1);
  expect(figures.mostActiveWeek).toEqual({ week: "2", year: "2025", count: 2 });
  expect(figures.happiestWeek).toEqual({ week: "2", year: "2025", count: 1 });
  expect(figures.highestMonth).toEqual({ month: "01", year: "2025", count: 3 });
  expect(figures.moodMonths).toMatchObject({
    calm: { month: "02" },
    sad: { month: "01" },
    anxious: undefined,
  });
  expect(figures.moods.map(({ mood }) => mood)).toEqual(["calm", "sad", "happy", "exhilarated"]);
  expect(figures.journeyStarted).toEqual(new Date("2024-12-27T20:00"));
});

test("5,000 entries give the figures that counting each thing by itself gives", () => {
  const moods = ["happy", "calm", "sad", "anxious", "grateful", "tired", undefined];
  const entries = Array.from({ length: 5000 }, (_, i) => {
    const time = new Date(2025, 5, 30 - Math.floor(i * 0.7 + (i % 97) / 50), (i * 5) % 24, 30);
    const words = Array.from({ length: (i * 31) % 400 }, () => "word");
    const content = i % 3 ? words.join(" ") : gratitude(words.join(" "), "", "word");
    return entry(time.toISOString(), { mood: moods[(i * i) % 11], content });
  }).sort((a, b) => b.createdAt.localeCompare(a.createdAt));

  const figures = journalStatistics(entries, new Date(2025, 5, 30, 23));

  const count = (wanted: (entry: JournalEntry, created: Date) => boolean) =>
    entries.filter((each) => wanted(each, new Date(each.createdAt))).length;
  expect(figures.totalWords).toBe(
    entries.reduce((sum, { content }) => sum + content.split("word").length - 1, 0),
  );
  for (const { firstDay, count: shown } of figures.recentMonths)
    expect(shown).toBe(
      count(
        (_, day) => day.getMonth() === firstDay.getMonth() && day.getFullYear() === firstDay.getFullYear(),
      ),
    );
  for (const { mood, count: shown } of figures.moods) expect(shown).toBe(count((each) => each.mood === mood));
  const weekdays = [0, 1, 2, 3, 4, 5, 6].map((weekday) => count((_, day) => day.getDay() === weekday));
  expect(figures.mostActiveDay).toBe(weekdays.indexOf(Math.max(...weekdays)));
  const inMonth = (year: number, month: number) =>
    count((each, day) => each.mood === "calm" && day.getFullYear() === year && day.getMonth() === month);
  const calm = Array.from({ length: 130 }, (_, ago) => new Date(2025, 5 - ago, 1));
  const most = Math.max(...calm.map((day) => inMonth(day.getFullYear(), day.getMonth())));
  expect(figures.moodMonths.calm?.count).toBe(most);
});
