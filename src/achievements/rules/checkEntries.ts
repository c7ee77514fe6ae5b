import { api } from "#/bridge/api";
import { isAchievementGateOpen, TOUR_COMPLETED_KEY } from "#/frame/tour/gate";
import type { JournalEntry } from "#/journal/entry";
import { getRankForLevel, LEVEL_SYSTEM } from "#/lib/config";
import { localDayKey } from "#/lib/dates";
import { readFlag } from "#/lib/storage";
import {
  type AchievementCheckStats,
  calculateAchievementStats,
  readEntriesAhead,
  readEntryFigures,
} from "./figures";
import { type Figures, RULES } from "./rules";

const SAFE_TOUR_COMPLETED_KEY = "quillaby_safe_tour_completed";

/** Does nothing for an achievement that is held already. */
export type Unlock = (id: string) => void;

async function readLevel(): Promise<Pick<Figures, "level" | "rank">> {
  try {
    const { currentLevel = 0 } = LEVEL_SYSTEM.ENABLED ? ((await api().level.getUserLevel()) ?? {}) : {};
    if (currentLevel) return { level: currentLevel, rank: getRankForLevel(currentLevel).id };
  } catch (error) {
    console.error("Could not check level achievements:", error);
  }
  return { level: 0, rank: undefined };
}

/** Unlocks whatever these entries and figures have earned. */
export async function checkEntries(
  unlock: Unlock,
  entries: readonly JournalEntry[] = [],
  stats: AchievementCheckStats = {},
): Promise<void> {
  if (!isAchievementGateOpen()) {
    if (stats.tour_completed) unlock("main_tour_completed");
    return;
  }
  await readEntriesAhead(entries);
  const figures: Figures = {
    ...readEntryFigures(entries),
    ...stats,
    ...(await readLevel()),
    today: localDayKey(new Date()),
  };
  if (figures.images > 0) {
    console.info(`📸 Achievement Check: Found ${figures.images} images across ${entries.length} entries`);
  }
  for (const [id, isEarned] of Object.entries(RULES)) if (isEarned(figures)) unlock(id);
}

/** The same for the whole journal as it is stored. An empty one earns nothing, levels included. */
export async function checkWholeJournal(unlock: Unlock): Promise<void> {
  try {
    const entries = (await api().db.getAllEntries()) ?? [];
    if (entries.length === 0) return;
    await checkEntries(unlock, entries, {
      ...calculateAchievementStats(entries),
      tour_completed: readFlag(TOUR_COMPLETED_KEY),
      safe_tour_completed: readFlag(SAFE_TOUR_COMPLETED_KEY),
    });
  } catch (error) {
    console.error("Failed to fetch entries for achievement check:", error);
  }
}
