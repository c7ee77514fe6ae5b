import { MAPS } from "#/lib/config";
import { buildSetting } from "#/lib/env";
import { createQueue } from "#/lib/queue";
import type { PlaceRecord } from "../place";

const PLACE_SEARCH_TIMEOUT_MS = 8000;
/** The public service asks for no more than one request a second. */
const SPACING_MS = 1000;
const CACHE_MS = 60 * 60 * 1000;

interface CachedSearch {
  data: PlaceRecord[];
  timestamp: number;
  type: "search";
}

const placeSearchCache = new Map<string, CachedSearch>();

const inTurn = createQueue();
let lastRequest = 0;

/** Spaces the requests of all screens. */
const waitForPlaceSearchSlot = () =>
  inTurn(async () => {
    const wait = lastRequest + SPACING_MS - Date.now();
    if (wait > 0) await new Promise((resolve) => setTimeout(resolve, wait));
    lastRequest = Date.now();
  });

export async function fetchWithTimeout(
  address: string,
  options: RequestInit = {},
  timeout = PLACE_SEARCH_TIMEOUT_MS,
): Promise<Response> {
  const signal = AbortSignal.timeout(timeout);
  try {
    return await fetch(address, { ...options, signal });
  } catch (error) {
    if (!signal.aborted) throw error;
    // The rest of the address is what somebody looked for.
    console.error("Request timeout:", new URL(address).host);
    throw new Error(`Request timeout: ${timeout}ms exceeded`);
  }
}

/** Nothing for an answer that a map can't show: what is offered can be relied on. */
function toPlace(found: unknown): PlaceRecord | undefined {
  const { name, display_name: displayName, lat, lon } = (found ?? {}) as Record<string, unknown>;
  const latitude = Number.parseFloat(String(lat));
  const longitude = Number.parseFloat(String(lon));
  const isOnEarth = Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180;
  if (!isOnEarth || typeof displayName !== "string" || typeof (name ?? "") !== "string") return undefined;
  return { name: (name as string) || displayName.split(",", 1).join(), displayName, latitude, longitude };
}

/** At most five places; an empty list when nothing is found or the service can't be asked. */
export async function searchPlaces(query: string): Promise<PlaceRecord[]> {
  if (query.trim().length < 3) return [];
  const key = `search:${query.toLowerCase()}`;
  const cached = placeSearchCache.get(key);
  if (cached && Date.now() - cached.timestamp < CACHE_MS) return cached.data;
  try {
    await waitForPlaceSearchSlot();
    const keys = new URLSearchParams({ q: query, format: "json", limit: "5", addressdetails: "1" });
    const contact = buildSetting("PLACE_SEARCH_EMAIL");
    if (contact) keys.set("email", contact);
    const response = await fetchWithTimeout(`${MAPS.GEOCODING.NOMINATIM_URL}/search?${keys}`);
    if (!response.ok) throw new Error(`Geocoding failed: ${response.statusText}`);
    const data = ((await response.json()) as unknown[]).flatMap((found) => toPlace(found) ?? []);
    placeSearchCache.set(key, { data, timestamp: Date.now(), type: "search" });
    return data;
  } catch (error) {
    console.error("Geocoding error:", error);
    return [];
  }
}
