import { fill } from "#/lib/text";
import type { UPDATE_TEXTS } from "../updateTexts";

const MEGABYTE = 1_048_576;

export const formatMegabytes = (bytes: number): string => `${(bytes / MEGABYTE).toFixed(1)} MB`;

export const formatSpeed = (bytesPerSecond: number): string =>
  bytesPerSecond >= MEGABYTE
    ? `${(bytesPerSecond / MEGABYTE).toFixed(1)} MB/s`
    : `${(bytesPerSecond / 1024).toFixed(0)} KB/s`;

export function formatRemaining(texts: typeof UPDATE_TEXTS.de, seconds?: number): string {
  if (!seconds || seconds <= 0) return texts.calculating;
  if (seconds < 60) return fill(texts.seconds, { count: Math.ceil(seconds) });
  const minutes = Math.ceil(seconds / 60);
  return minutes === 1 ? texts.oneMinute : fill(texts.minutes, { count: minutes });
}

/** Seconds until a download is there at its present speed; unknown while nothing moves. */
export const remainingSeconds = (done: number, total: number, bytesPerSecond: number): number | undefined =>
  bytesPerSecond > 0 && total > done ? (total - done) / bytesPerSecond : undefined;
