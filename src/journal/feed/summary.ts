import type { EntryContent } from "../entryContent";
import { plainTextStart } from "./plainText";

/** What a card shows of an entry's content, in any language. */
export type Summary =
  | { kind: "text"; text: string }
  | { kind: "gratitude"; items: string[]; highlight: string }
  | { kind: "weekly"; score: number; highlights: string }
  | { kind: "monthly"; score: number; rated: number; notes: string };

/** Reviews from here on are celebrated. */
const HIGH_SCORE = 7;

const asText = (value: unknown) => (typeof value === "string" ? value.trim() : "");

const scoresOf = (ratings: unknown): number[] =>
  Object.values(typeof ratings === "object" && ratings !== null ? ratings : {}).filter(
    (score): score is number => Number.isFinite(score) && score > 0,
  );

/** The mean of the areas that were rated; 0 when none was. */
export function averageRating(ratings: unknown): number {
  const scores = scoresOf(ratings);
  if (scores.length === 0) return 0;
  const sum = scores.reduce((total, score) => total + score, 0);
  return Math.round((sum / scores.length) * 10) / 10;
}

export function summarize(content: EntryContent): Summary {
  switch (content.form) {
    case "free":
      return { kind: "text", text: plainTextStart(content.html) };
    case "quillaby": {
      const { gratitude, highlight } = content.data;
      return {
        kind: "gratitude",
        items: gratitude.slice(0, 3).map((item) => item.trim()),
        highlight: highlight.trim(),
      };
    }
    case "weekly": {
      const { happinessRating, highlights } = content.record;
      const score = Number.isFinite(happinessRating) ? Math.max(0, happinessRating as number) : 0;
      return { kind: "weekly", score, highlights: asText(highlights) };
    }
    case "monthly": {
      const { ratings, notes } = content.record;
      return {
        kind: "monthly",
        score: averageRating(ratings),
        rated: scoresOf(ratings).length,
        notes: asText(notes),
      };
    }
  }
}

export const isHighScore = (summary: Summary): boolean => "score" in summary && summary.score >= HIGH_SCORE;

/** The line of a tile's preview. A gratitude form whose first field is empty has none. */
export function summaryLine(summary: Summary): string {
  switch (summary.kind) {
    case "text":
      return summary.text;
    case "gratitude":
      return summary.items[0] ?? "";
    case "weekly":
      return summary.highlights;
    case "monthly":
      return summary.notes;
  }
}

/** White figures stay readable on all four. */
export function scoreColorClass(score: number): string {
  if (score <= 3) return "bg-red-600";
  if (score <= 5) return "bg-orange-700";
  if (score <= 7) return "bg-yellow-700";
  return "bg-green-700";
}
