import { createStore } from "#/lib/store";
import { whenIdle } from "#/lib/whenIdle";
import type { JournalEntry } from "../entry";
import { type EntryContent, parseEntryContent } from "../entryContent";
import { plainText } from "./plainText";
import { type Summary, summarize } from "./summary";

/**
 * What is read out of an entry's stored text, once, however often the entry is drawn or searched. Each part
 * is read when it is first needed: drawing a page of cards never waits for the whole journal.
 */
export interface Reading {
  readonly content: EntryContent;
  readonly summary: Summary;
  tags: readonly string[];
  /** Title, text and tags in small letters, each on lines of its own; nothing until the search needs them. */
  searchText?: string;
}

type Source = Pick<JournalEntry, "title" | "content" | "tags">;

const readings = new Map<string, { source: Source; reading: Reading }>();

/** Counts up while entries become searchable: a search that began too early looks again, until all are read. */
export const readingProgress = createStore({ steps: 0, isComplete: false });

const asText = (value: unknown) => (typeof value === "string" ? value : "");

const readTags = (tags: unknown): string[] =>
  Array.isArray(tags) ? tags.filter((tag): tag is string => typeof tag === "string" && tag !== "") : [];

/** A change of the tags leaves `updatedAt` alone, so the texts themselves are compared. */
const isSame = (a: Source, b: Source) =>
  a === b ||
  (a.title === b.title &&
    a.content === b.content &&
    readTags(a.tags).join("\n") === readTags(b.tags).join("\n"));

function read(source: Source): Reading {
  let content: EntryContent | undefined;
  let summary: Summary | undefined;
  return {
    tags: readTags(source.tags),
    get content() {
      return (content ??= parseEntryContent(source.content));
    },
    get summary() {
      return (summary ??= summarize(this.content));
    },
  };
}

export function readingOf(entry: JournalEntry): Reading {
  let kept = readings.get(entry.id);
  if (!kept || !isSame(kept.source, entry))
    readings.set(entry.id, (kept = { source: entry, reading: read(entry) }));
  kept.source = entry;
  return kept.reading;
}

/** Two blanks, or a hard one, are as good as one. */
const asSought = (text: string) => text.replace(/[^\S\n]+/g, " ").toLowerCase();

function searchTextOf(entry: JournalEntry): string {
  const reading = readingOf(entry);
  return (reading.searchText ??= readSearchText(entry, reading));
}

function readSearchText({ title, content: stored }: JournalEntry, { content, tags }: Reading): string {
  // A structured form holds no markup and is searched as it is stored.
  const text = content.form === "free" ? plainText(content.html) : stored;
  return asSought([asText(title), text, tags.join(" ")].join("\n"));
}

/** How long a search may read what isn't searchable yet. */
const SEARCH_MS = 10;

/**
 * Tells which entries hold a text. Soon after the unlock some may still be unread: those that take too long
 * don't match yet, and `readingProgress` tells when to ask again.
 */
export function createSearch(text: string): (entry: JournalEntry) => boolean {
  const sought = asSought(text);
  const end = performance.now() + SEARCH_MS;
  const isRead = ({ id }: JournalEntry) => readings.get(id)?.reading.searchText !== undefined;
  return (entry) => (isRead(entry) || performance.now() < end) && searchTextOf(entry).includes(sought);
}

/**
 * Reads the search texts of all entries while nobody waits, the newest first, so that the first letter of a
 * search is answered at once. Answers how to stop.
 */
export function readAhead(entries: readonly JournalEntry[]): () => void {
  let at = 0;
  readingProgress.set({ isComplete: false });
  let stop = whenIdle(function readSome(timeLeft) {
    const start = at;
    for (; at < entries.length && timeLeft() > 1; at++) searchTextOf(entries[at]!);
    const isComplete = at === entries.length;
    if (at > start || isComplete) readingProgress.set({ steps: readingProgress.get().steps + 1, isComplete });
    if (at < entries.length) stop = whenIdle(readSome);
    else forgetOthers(entries);
  });
  return () => stop();
}

function forgetOthers(entries: readonly JournalEntry[]): void {
  if (readings.size === entries.length) return;
  const listed = new Set(entries.map(({ id }) => id));
  for (const id of readings.keys()) if (!listed.has(id)) readings.delete(id);
}

/** Nothing of the journal stays in memory behind the lock screen. */
export const forgetReadings = (): void => readings.clear();
