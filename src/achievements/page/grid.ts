import type { UnlockedAchievement } from "#/settings/record";
import { ACHIEVEMENT_DEFINITIONS, findAchievement } from "../catalogue/catalogue";
import type { AchievementCategory, AchievementDefinition } from "../catalogue/definition";
import { RARITY_ORDER } from "../catalogue/rarity";

/** The choices above the grid, each with its icon and its colour while it is taken. */
export const CHIPS = [
  { id: "all", color: "var(--text-primary)" },
  { id: "recent", icon: "🕐", color: "#06B6D4" },
  { id: "streak", icon: "🔥", color: "#F97316", category: "streaks" },
  { id: "entries", icon: "📝", color: "#3B82F6", category: "entries" },
  { id: "quillaby", icon: "🙏", color: "#10B981", category: "quillaby" },
  { id: "time", icon: "⏰", color: "#A855F7", category: "reflections" },
  { id: "social", icon: "💝", color: "#EC4899", category: "special" },
  { id: "special", icon: "✨", color: "#F59E0B", category: "special" },
] as const satisfies readonly {
  id: string;
  color: string;
  icon?: string;
  category?: AchievementCategory;
}[];

export type ChipId = (typeof CHIPS)[number]["id"];

export const CATEGORY_ICONS: Record<AchievementCategory, string> = {
  entries: "📝",
  streaks: "🔥",
  reflections: "📆",
  quillaby: "🙏",
  special: "✨",
  levels: "⭐",
  travel: "🌍",
};

export interface GridView {
  chip: ChipId;
  showsLocked: boolean;
  showsSecrets: boolean;
  /** Else the rarest come first. */
  isByDate: boolean;
}

const RECENT_COUNT = 5;

/** The achievements that the page shows, in their order. */
export function listAchievements(
  { chip, showsLocked, showsSecrets, isByDate }: GridView,
  unlocked: readonly UnlockedAchievement[],
): AchievementDefinition[] {
  const times = new Map(unlocked.map((record) => [record.achievementId, Date.parse(record.unlockedAt) || 0]));
  const timeOf = ({ id }: AchievementDefinition) => times.get(id) ?? 0;
  if (chip === "recent") {
    return unlocked
      .flatMap(({ achievementId }) => findAchievement(achievementId) ?? [])
      .sort((a, b) => timeOf(b) - timeOf(a))
      .slice(0, RECENT_COUNT);
  }
  const found = CHIPS.find(({ id }) => id === chip);
  const category = found && "category" in found ? found.category : undefined;
  return ACHIEVEMENT_DEFINITIONS.filter(
    (achievement) =>
      (!category || achievement.category === category) &&
      (times.has(achievement.id) || (showsLocked && (showsSecrets || !achievement.hidden))),
  ).sort((a, b) => {
    const isUnlocked = times.has(a.id);
    if (isUnlocked !== times.has(b.id)) return isUnlocked ? -1 : 1;
    if (isUnlocked && isByDate) return timeOf(b) - timeOf(a);
    return RARITY_ORDER.indexOf(a.rarity) - RARITY_ORDER.indexOf(b.rarity);
  });
}
