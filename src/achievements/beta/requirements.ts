import type { JournalEntry } from "#/journal/entry";
import { parseEntryContent } from "#/journal/entryContent";
import { computeCurrentStreak } from "#/journal/figures/streaks";
import { readFlag, readStoredText } from "#/lib/storage";
import type { FlagKey } from "#/lib/storedKeys";
import { DELETED_ENTRIES_KEY } from "#/lib/usageFlags";

/** What the journal holds; the rest is read from the marks of what somebody has done. */
export interface BetaFacts {
  entries: readonly JournalEntry[];
  unlockedAchievements: number;
}

/** Autosave writes again within seconds: that is no later change. */
const EDITED_AFTER_MS = 5000;

function hasAtLeast(
  count: number,
  { entries }: BetaFacts,
  isMeant: (entry: JournalEntry) => boolean,
): boolean {
  let left = count;
  return entries.some((entry) => isMeant(entry) && --left <= 0);
}

const formOf = ({ content }: JournalEntry) => parseEntryContent(content).form;
const isReflection = (entry: JournalEntry) => ["weekly", "monthly"].includes(formOf(entry));
const isEdited = ({ createdAt, updatedAt }: JournalEntry) =>
  Date.parse(updatedAt) - Date.parse(createdAt) > EDITED_AFTER_MS;

const COUNTED = {
  total_entries: (count, { entries }) => entries.length >= count,
  quillaby_entry: (count, facts) => hasAtLeast(count, facts, (entry) => formOf(entry) === "quillaby"),
  entry_with_media: (count, facts) => hasAtLeast(count, facts, ({ media }) => Boolean(media?.length)),
  /** Counts the pictures and recordings of one entry. */
  entry_multiple_media: (count, { entries }) => entries.some(({ media }) => (media?.length ?? 0) >= count),
  edited_entry: (count, facts) => hasAtLeast(count, facts, isEdited),
  deleted_entry: (count) => Number.parseInt(readStoredText(DELETED_ENTRIES_KEY) ?? "0", 10) >= count,
  streak: (count, { entries }) => computeCurrentStreak(entries) >= count,
  reflection_created: (count, facts) => hasAtLeast(count, facts, isReflection),
  achievement_unlocked: (count, { unlockedAchievements }) => unlockedAchievements >= count,
  entries_with_mood: (count, facts) => hasAtLeast(count, facts, ({ mood }) => Boolean(mood)),
  used_tags: (count, facts) => hasAtLeast(count, facts, ({ tags }) => Boolean(tags?.length)),
} satisfies Record<string, (count: number, facts: BetaFacts) => boolean>;

/** One-time marks. */
const MARKED = {
  visited_feed: "visited_feed",
  visited_stats: "visited_stats",
  used_search: "used_search",
  used_filter: "used_filter",
  used_calendar: "used_calendar",
  changed_language: "changed_language",
  changed_theme: "changed_theme",
  exported_data: "exported_data",
  safe_note_created: "safe_note_created",
  password_changed: "password_changed",
  autolock_tested: "autolock_tested",
  pattern_lock_used: "pattern_lock_used",
  backup_created: "backup_created",
  customized_app: "customized_app",
  tour_completed: "quillaby_tour_completed",
} satisfies Record<string, FlagKey>;

export type Requirement = { type: keyof typeof COUNTED; count: number } | { type: keyof typeof MARKED };

export const isRequirementMet = (requirement: Requirement, facts: BetaFacts): boolean =>
  "count" in requirement
    ? COUNTED[requirement.type](requirement.count, facts)
    : readFlag(MARKED[requirement.type]);
