import type { EntryMediaItem, JournalEntry } from "#/journal/entry";

type Values = Record<string, unknown>;

const isRecord = (value: unknown): value is Values =>
  typeof value === "object" && value !== null && !Array.isArray(value);
const isText = (value: unknown): value is string => typeof value === "string";
const isTime = (value: unknown): value is string => isText(value) && !Number.isNaN(Date.parse(value));
const isWithin = (least: number, most: number) => (value: unknown) =>
  typeof value === "number" && value >= least && value <= most;

const isSong = (value: unknown) =>
  isRecord(value) &&
  isText(value.id) &&
  isText(value.name) &&
  (value.artists === undefined || (Array.isArray(value.artists) && value.artists.every(isText)));

const isMedium = (value: unknown): value is EntryMediaItem =>
  isRecord(value) &&
  (value.type === "image" || value.type === "audio") &&
  [value.path, value.name, value.mime].every(isText);

const HALF_THE_EARTH_KM = 20_100;

/** What a value must be to be there at all. Whoever draws or counts entries relies on it. */
const CHECKS: ReadonlyMap<string, (value: unknown) => boolean> = new Map(
  Object.entries({
    mood: isText,
    coverImage: isText,
    kestruneSnapshot: isRecord,
    reflectionQuestionId: Number.isFinite,
    locationName: isText,
    latitude: isWithin(-90, 90),
    longitude: isWithin(-180, 180),
    distanceFromHome: isWithin(0, HALF_THE_EARTH_KM),
    country: isText,
    spotifyTrack: isSong,
    soundcloudTrack: isSong,
    youtubeMusicTrack: isSong,
    deletedAt: isText,
  } satisfies { [Field in keyof JournalEntry]?: (value: unknown) => boolean }),
);

const LISTS: ReadonlyMap<string, (value: unknown) => boolean> = new Map(
  Object.entries({ tags: isText, media: isMedium }),
);

/** Records that have come through here. They are never changed in place, so once is enough. */
const known = new WeakSet<object>();

/**
 * Every stored, restored or received record comes in through here: a value of the wrong kind is read as
 * nothing, and the rest of the entry stands. Nothing when it is no record at all.
 */
export function readEntry(stored: unknown): JournalEntry | undefined {
  if (!isRecord(stored)) return undefined;
  const entry = known.has(stored) ? (stored as unknown as JournalEntry) : mend(stored);
  known.add(entry);
  return entry;
}

function mend(stored: Values): JournalEntry {
  const mended: Values = {};
  // Thousands of records come through here before the first page: only fields that are there cost time.
  for (const field in stored) {
    const value = stored[field];
    const isSound = CHECKS.get(field);
    if (isSound && value !== null && value !== undefined && !isSound(value)) mended[field] = undefined;
    const isSoundItem = LISTS.get(field);
    if (!isSoundItem || value === undefined || (Array.isArray(value) && value.every(isSoundItem))) continue;
    mended[field] = Array.isArray(value) ? value.filter(isSoundItem) : undefined;
  }
  const { id, title, content, createdAt, updatedAt } = stored;
  if (!isText(id)) mended.id = typeof id === "number" ? String(id) : crypto.randomUUID();
  if (!isText(title)) mended.title = "";
  // Some write the structured forms as records.
  if (!isText(content)) mended.content = isRecord(content) ? JSON.stringify(content) : "";
  if (!isTime(createdAt)) mended.createdAt = isTime(updatedAt) ? updatedAt : new Date(0).toISOString();
  if (!isTime(updatedAt)) mended.updatedAt = mended.createdAt ?? createdAt;
  if ("latitude" in mended || "longitude" in mended) mended.latitude = mended.longitude = undefined;

  const changes = Object.entries(mended);
  if (changes.length === 0) return stored as unknown as JournalEntry;
  const entry = { ...stored };
  for (const [field, value] of changes) {
    if (value === undefined) delete entry[field];
    else entry[field] = value;
  }
  return entry as unknown as JournalEntry;
}

export const readEntries = (stored: readonly unknown[]): JournalEntry[] =>
  stored.flatMap((record) => readEntry(record) ?? []);
