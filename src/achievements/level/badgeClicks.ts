import { sendWindowEvent } from "#/lib/events";
import { noteText, readStoredJson, removeStored } from "#/lib/storage";

const KEY = "avatar_click_count";
const FORGOTTEN_AFTER_MS = 60_000;
const CURIOUS = 10;

interface StoredClicks {
  count: number;
  timestamp: number;
}

/** The clicks of the last minute, from before the badge was drawn. */
export function restoreClicks(): number {
  const stored = readStoredJson<StoredClicks | null>(KEY, null);
  if (Number.isFinite(stored?.count) && Date.now() - (stored?.timestamp ?? 0) <= FORGOTTEN_AFTER_MS) {
    return stored?.count ?? 0;
  }
  removeStored(KEY);
  return 0;
}

/** Counts a click before the badge leads away. Who keeps clicking finds something. */
export function countClick(before: number): number {
  const count = before + 1;
  noteText(KEY, JSON.stringify({ count, timestamp: Date.now() } satisfies StoredClicks));
  if (count >= CURIOUS) sendWindowEvent("achievement:unlock", { achievementId: "avatar_clicker" });
  return count;
}
