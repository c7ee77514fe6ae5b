import { beforeEach, expect, test } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { betaTracking } from "#/lib/usageFlags";
import { isRequirementMet } from "./requirements";
import { BETA_TESTER_TASKS, getBetaProgress } from "./tasks";

const at = (daysAgo: number, ms = 0) => new Date(Date.now() - daysAgo * 86_400_000 + ms).toISOString();
const photo = { type: "image", path: "a", name: "a", mime: "image/png" } as const;
const entry = (patch: Partial<JournalEntry> = {}): JournalEntry => ({
  id: "a",
  title: "",
  content: "<p>Snow</p>",
  createdAt: at(0),
  updatedAt: at(0),
  ...patch,
});
const done = (entries: JournalEntry[]) =>
  BETA_TESTER_TASKS.filter(
    ({ requirement }) => requirement && isRequirementMet(requirement, { entries, unlockedAchievements: 0 }),
  ).map(({ id }) => id);

beforeEach(() => localStorage.clear());

test("thirty tasks are worth 42 points", () => {
  expect(getBetaProgress([])).toMatchObject({ total: 30, totalPoints: 42 });
  expect(getBetaProgress(["report_bug", "gone"])).toMatchObject({
    completed: 2,
    percentage: 7,
    pointsEarned: 3,
  });
  expect(BETA_TESTER_TASKS.filter(({ manualCheck }) => manualCheck)).toHaveLength(13);
});

test.each<[string, JournalEntry[], string[]]>([
  ["two photos", [entry({ media: [photo, photo] })], ["add_media"]],
  ["three photos", [entry({ media: [photo, photo, photo] })], ["add_media", "multiple_media"]],
  ["an autosave", [entry({ createdAt: at(0), updatedAt: at(0, 5000) })], []],
  ["a later change", [entry({ createdAt: at(0), updatedAt: at(0, 6000) })], ["edit_entry"]],
  ["the gratitude form", [entry({ content: '{"__mode":"quillaby","data":{}}' })], ["quillaby_entry"]],
  ["a reflection", [entry({ content: '{"__mode":"weekly"}' })], ["create_reflection"]],
  ["a text that looks like one", [entry({ content: '{"__mode":"quillaby"' })], []],
  [
    "three days up to yesterday",
    [1, 2, 3].map((day) => entry({ createdAt: at(day), updatedAt: at(day) })),
    ["streak_3"],
  ],
  ["five moods", Array.from({ length: 5 }, () => entry({ mood: "calm" })), ["entries_5", "mood_tracking"]],
  ["tags on two entries", [entry({ tags: ["a", "b"] }), entry({ tags: ["a"] }), entry({ tags: [] })], []],
])("%s", (_name, entries, tasks) => {
  expect(done(entries)).toEqual(["first_entry_beta", ...tasks]);
});

test("what was done leaves its mark, and only the word true counts", () => {
  localStorage.setItem("visited_stats", "yes");
  localStorage.setItem("deleted_entries_count", "many");
  localStorage.setItem("quillaby_tour_completed", "true");
  expect(done([])).toEqual(["complete_tour"]);
  betaTracking.incrementDeletedEntries();
  betaTracking.backupCreated();
  expect(done([])).toEqual(["delete_entry", "backup_restore", "complete_tour"]);
});
