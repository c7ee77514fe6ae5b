import { noteFlag, noteText, readFlag, readStoredText } from "./storage";
import type { FlagKey } from "./storedKeys";

/** One-time marks of what somebody has done; the beta programme's tasks look at them. */

type Listener = () => void;
let listeners: readonly Listener[] = [];

export const betaEvents = {
  subscribe(listener: Listener): () => void {
    listeners = [...listeners, listener];
    return () => {
      const at = listeners.indexOf(listener);
      if (at >= 0) listeners = listeners.toSpliced(at, 1);
    };
  },
  emit(): void {
    for (const listener of listeners) listener();
  },
};

/** The writer finishes its own change before the flags are read. */
const announceSoon = () => setTimeout(betaEvents.emit, 50);

export function setUsageFlag(key: FlagKey): void {
  if (readFlag(key)) return;
  noteFlag(key);
  announceSoon();
}

const record = (key: FlagKey) => () => setUsageFlag(key);

export const DELETED_ENTRIES_KEY = "deleted_entries_count";

export const betaTracking = {
  visitedFeed: record("visited_feed"),
  visitedStats: record("visited_stats"),
  visitedSafe: record("visited_safe"),
  visitedAchievements: record("visited_achievements"),
  visitedSettings: record("visited_settings"),
  usedSearch: record("used_search"),
  usedFilter: record("used_filter"),
  usedCalendar: record("used_calendar"),
  changedLanguage: record("changed_language"),
  changedTheme: record("changed_theme"),
  changedAvatar: record("changed_avatar"),
  customizedApp: record("customized_app"),
  passwordChanged: record("password_changed"),
  autolockTested: record("autolock_tested"),
  patternLockUsed: record("pattern_lock_used"),
  safeNoteCreated: record("safe_note_created"),
  backupCreated: record("backup_created"),
  exportedData: record("exported_data"),
  incrementDeletedEntries(): void {
    const count = Number.parseInt(readStoredText(DELETED_ENTRIES_KEY) ?? "0", 10) || 0;
    noteText(DELETED_ENTRIES_KEY, String(count + 1));
    announceSoon();
  },
};
