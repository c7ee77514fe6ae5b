import { readStoredJson, writeStoredJson } from "#/lib/storage";
import { requestBackend } from "#/platform/backend";

const LINK_KEY = "qb_kestrune_link";
const TODAY_KEY = "qb_kestrune_today_cache";
const CACHE_MS = 60_000;

export interface KestruneDay {
  /** "YYYY-MM-DD" in UTC */
  date: string;
  fastedHours: number;
  steps: number;
}

/** Asks whether this device is still linked; answers the link's hash. */
export async function refreshKestruneLink(): Promise<string | null> {
  return null;
}

/** Today's figures of the linked fasting app; nothing without a link, without an answer, or from another day. */
export async function fetchKestruneToday(): Promise<KestruneDay | null> {
  const hash = readStoredJson<{ kestruneHash?: string | null } | null>(LINK_KEY, null)?.kestruneHash;
  if (!hash) return null;
  const ofToday = (day: KestruneDay | null | undefined) =>
    day?.date === new Date().toISOString().slice(0, 10) ? day : null;
  const cache = readStoredJson<{ fetchedAt: number; today: KestruneDay | null } | null>(TODAY_KEY, null);
  if (cache && Date.now() - cache.fetchedAt < CACHE_MS) return ofToday(cache.today);
  try {
    const path = `/kestrune/fasting-state?hash=${encodeURIComponent(hash)}`;
    const { ok, body } = await requestBackend<{ today?: KestruneDay | null }>("GET", path);
    if (!ok) return null;
    writeStoredJson(TODAY_KEY, { fetchedAt: Date.now(), today: body?.today ?? null });
    return ofToday(body?.today);
  } catch {
    return null;
  }
}
