import type { LanguageCode } from "#/lib/text";
import type { Requirement } from "./requirements";
import { TASK_TITLES } from "./taskTitles";

export const BETA_CATEGORIES = ["basics", "entries", "features", "security", "advanced", "feedback"] as const;
export type BetaCategory = (typeof BETA_CATEGORIES)[number];

export interface BetaTesterTask {
  id: keyof typeof TASK_TITLES;
  title: Record<LanguageCode, string>;
  category: BetaCategory;
  points: number;
  /** Recognised by itself. */
  requirement?: Requirement;
  /** Can be ticked off by hand, also when nothing was recognised. */
  manualCheck?: true;
}

type Row = [
  id: BetaTesterTask["id"],
  points: number,
  requirement: Requirement | null,
  manualCheck?: "byHand",
];

const CATALOGUE: Record<BetaCategory, readonly Row[]> = {
  basics: [
    ["first_entry_beta", 1, { type: "total_entries", count: 1 }],
    ["quillaby_entry", 1, { type: "quillaby_entry", count: 1 }],
    ["add_media", 1, { type: "entry_with_media", count: 1 }],
    ["view_feed", 1, { type: "visited_feed" }],
    ["view_stats", 1, { type: "visited_stats" }],
  ],
  entries: [
    ["entries_5", 2, { type: "total_entries", count: 5 }],
    ["entries_10", 2, { type: "total_entries", count: 10 }],
    ["edit_entry", 1, { type: "edited_entry", count: 1 }],
    ["delete_entry", 1, { type: "deleted_entry", count: 1 }],
    ["streak_3", 2, { type: "streak", count: 3 }],
    ["multiple_media", 1, { type: "entry_multiple_media", count: 3 }, "byHand"],
  ],
  features: [
    ["create_reflection", 2, { type: "reflection_created", count: 1 }, "byHand"],
    ["unlock_achievement", 1, { type: "achievement_unlocked", count: 1 }],
    ["search_entries", 1, { type: "used_search" }],
    ["filter_entries", 1, { type: "used_filter" }, "byHand"],
    ["change_language", 1, { type: "changed_language" }],
    ["change_theme", 1, { type: "changed_theme" }],
    ["export_entries", 2, { type: "exported_data" }, "byHand"],
  ],
  security: [
    ["create_safe_note", 2, { type: "safe_note_created" }, "byHand"],
    ["change_password", 2, { type: "password_changed" }, "byHand"],
    ["test_autolock", 1, { type: "autolock_tested" }, "byHand"],
    ["pattern_lock", 2, { type: "pattern_lock_used" }, "byHand"],
    ["backup_restore", 2, { type: "backup_created" }, "byHand"],
  ],
  advanced: [
    ["calendar_view", 1, { type: "used_calendar" }, "byHand"],
    ["mood_tracking", 1, { type: "entries_with_mood", count: 5 }],
    ["tags_usage", 1, { type: "used_tags", count: 3 }, "byHand"],
    ["customize_app", 1, { type: "customized_app" }],
    ["complete_tour", 1, { type: "tour_completed" }],
  ],
  feedback: [
    ["report_bug", 3, null, "byHand"],
    ["test_edge_cases", 2, null, "byHand"],
  ],
};

/** In the order of the lists and of the toasts. */
export const BETA_TESTER_TASKS: readonly BetaTesterTask[] = BETA_CATEGORIES.flatMap((category) =>
  CATALOGUE[category].map(([id, points, requirement, manualCheck]) => ({
    id,
    title: TASK_TITLES[id],
    category,
    points,
    ...(requirement && { requirement }),
    ...(manualCheck && { manualCheck: true as const }),
  })),
);

export interface BetaProgress {
  completed: number;
  total: number;
  /** Rounded. */
  percentage: number;
  pointsEarned: number;
  totalPoints: number;
}

const sumPoints = (tasks: readonly BetaTesterTask[]) => tasks.reduce((sum, { points }) => sum + points, 0);

export function getBetaProgress(completedTaskIds: readonly string[]): BetaProgress {
  const completed = completedTaskIds.length;
  const total = BETA_TESTER_TASKS.length;
  return {
    completed,
    total,
    percentage: Math.round((completed / total) * 100),
    pointsEarned: sumPoints(BETA_TESTER_TASKS.filter(({ id }) => completedTaskIds.includes(id))),
    totalPoints: sumPoints(BETA_TESTER_TASKS),
  };
}
