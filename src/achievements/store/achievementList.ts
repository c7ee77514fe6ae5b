import { api } from "#/bridge/api";
import { createStore } from "#/lib/store";
import { readStoredJson, writeStoredJson } from "#/lib/storage";
import type { UnlockedAchievement } from "#/settings/record";
import { updateSettings } from "#/settings/updateSettings";
import { findAchievement } from "../catalogue/catalogue";
import type { AchievementDefinition } from "../catalogue/definition";

/** The second copy of the list. What only one of them holds counts, too: the other couldn't be written then. */
export const LIST_KEY = "unlockedAchievements";

export interface AchievementListState {
  isLoaded: boolean;
  unlocked: readonly UnlockedAchievement[];
  /** Unlocked since the journal was opened and not announced yet. */
  fresh: readonly AchievementDefinition[];
}

/** The records of a stored list that name an achievement, the first one of each. */
function knownRecords(stored: unknown): UnlockedAchievement[] {
  const ids = new Set<string>();
  return (Array.isArray(stored) ? (stored as (UnlockedAchievement | null)[]) : []).filter(
    (record): record is UnlockedAchievement => {
      const id = record?.achievementId;
      if (!id || ids.has(id) || !findAchievement(id)) return false;
      ids.add(id);
      return true;
    },
  );
}

/** What has been unlocked, in memory and in two stored copies. Nothing ever leaves it. */
export function createAchievementList() {
  const store = createStore<AchievementListState>({ isLoaded: false, unlocked: [], fresh: [] });
  const list = () => store.get().unlocked;
  const has = (id: string) => list().some(({ achievementId }) => achievementId === id);
  let loading: Promise<void> | undefined;
  let willKeepInSettings = false;

  /** Adds the stored records to ours, so that a list which could not be read is never written over. */
  async function keepInSettings(): Promise<void> {
    // A write that still waits for its turn will take this change along.
    if (willKeepInSettings) return;
    willKeepInSettings = true;
    try {
      const stored = await updateSettings(({ unlockedAchievements }) => {
        willKeepInSettings = false;
        return { unlockedAchievements: knownRecords([...list(), ...knownRecords(unlockedAchievements)]) };
      });
      add(stored.unlockedAchievements);
    } catch {
      // The local copy holds the list, and the next change tries again.
    } finally {
      willKeepInSettings = false;
    }
  }

  function keepLocally(): void {
    try {
      writeStoredJson(LIST_KEY, list());
    } catch {
      // Already logged; the settings hold the list.
    }
  }

  function change(unlocked: readonly UnlockedAchievement[]): void {
    store.set({ unlocked });
    keepLocally();
    void keepInSettings();
  }

  /** Takes over records from elsewhere: they were announced and rewarded there. */
  function add(records: unknown): void {
    const missing = knownRecords(records).filter(({ achievementId }) => !has(achievementId));
    if (missing.length > 0) change([...list(), ...missing]);
  }

  async function load(): Promise<void> {
    let inSettings: readonly UnlockedAchievement[] | undefined;
    try {
      inSettings = (await api().settings.get())?.unlockedAchievements ?? [];
    } catch (error) {
      console.error("Failed to read the unlocked achievements:", error);
    }
    const known = knownRecords(inSettings);
    const unlocked = knownRecords([...known, ...knownRecords(readStoredJson<unknown>(LIST_KEY, []))]);
    store.set({ unlocked, isLoaded: true });
    keepLocally();
    const removed = (inSettings?.length ?? 0) - known.length;
    if (removed > 0) console.info(`🧹 Cleaned up ${removed} invalid/duplicate achievements`);
    if (inSettings && (removed > 0 || unlocked.length > known.length)) void keepInSettings();
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    has,
    /** Reads the stored list, once. Never fails. */
    load: () => (loading ??= load()),
    add,

    unlock(definition: AchievementDefinition): void {
      const record = { achievementId: definition.id, unlockedAt: new Date().toISOString(), seen: false };
      store.set({ fresh: [...store.get().fresh, definition] });
      change([...list(), record]);
    },

    markSeen(id: string): void {
      if (!has(id)) return;
      change(list().map((record) => (record.achievementId === id ? { ...record, seen: true } : record)));
    },

    dropFresh(id?: string): void {
      store.set({ fresh: id === undefined ? [] : store.get().fresh.filter((one) => one.id !== id) });
    },
  };
}
