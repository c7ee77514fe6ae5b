import { base64ToBytes } from "#/lib/bytes";

/** A playable address for the contents of a stored recording. */
export function audioBlobUrl(base64: string, fileName: string): string {
  const type = /\.(m4a|mp4|aac)$/i.test(fileName) ? "audio/mp4" : "audio/webm";
  return URL.createObjectURL(new Blob([base64ToBytes(base64)], { type }));
}
