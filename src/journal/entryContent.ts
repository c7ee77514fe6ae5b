import { isRecord } from "#/lib/isRecord";
import type { JournalEntry } from "./entry";

/** What the gratitude form keeps. Blank gratitude fields stay in their places. */
export interface GratitudeData {
  gratitude: string[];
  goodDeed: string;
  goodDay: string;
  reflectionAnswer: string;
  affirmation: string;
  learned: string;
  highlight: string;
  optional1Answer: string;
  optional2Answer: string;
}

type StoredRecord = Record<string, unknown>;

export type EntryContent =
  | { form: "free"; html: string }
  | { form: "quillaby"; data: GratitudeData }
  | { form: "weekly"; record: StoredRecord }
  | { form: "monthly"; record: StoredRecord };

const asText = (value: unknown) => (typeof value === "string" ? value : "");

/** Reads stored gratitude fields of any shape: what is missing or of the wrong type is empty. */
export function readGratitudeData(value: unknown): GratitudeData {
  const data = isRecord(value) ? value : {};
  return {
    gratitude: Array.isArray(data.gratitude) ? data.gratitude.map(asText) : [],
    goodDeed: asText(data.goodDeed),
    goodDay: asText(data.goodDay),
    reflectionAnswer: asText(data.reflectionAnswer),
    affirmation: asText(data.affirmation),
    learned: asText(data.learned),
    highlight: asText(data.highlight),
    optional1Answer: asText(data.optional1Answer),
    optional2Answer: asText(data.optional2Answer),
  };
}

/** What kind of entry a stored content is. Every text has an answer: what is no form of ours is free text. */
export function parseEntryContent(content: string | null | undefined): EntryContent {
  const html = asText(content);
  if (!html.trimStart().startsWith("{")) return { form: "free", html };
  let record: unknown;
  try {
    record = JSON.parse(html);
  } catch {
    return { form: "free", html };
  }
  if (!isRecord(record)) return { form: "free", html };
  switch (record.__mode) {
    case "quillaby":
      return { form: "quillaby", data: readGratitudeData(record.data) };
    case "weekly":
    case "monthly":
      return { form: record.__mode, record };
    default:
      return { form: "free", html };
  }
}

/** Where an entry opens. */
export function entryRoute(entry: Pick<JournalEntry, "id" | "content">): string {
  const { form } = parseEntryContent(entry.content);
  const id = encodeURIComponent(entry.id);
  return form === "weekly" || form === "monthly" ? `/reflection/${form}?id=${id}` : `/journal/${id}`;
}
