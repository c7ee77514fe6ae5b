import { extractContentImageSources } from "../contentImages";
import type { EntryMediaItem } from "../entry";

/** A cover is "media:<path>" of an attached picture or "content:<n>", the n-th picture of the text. */
export const MEDIA = "media:";
export const CONTENT = "content:";

export type Media = readonly EntryMediaItem[] | null | undefined;
export type Text = string | null | undefined;

function isValid(reference: string, media: Media, content: Text): boolean {
  if (reference.startsWith(MEDIA)) {
    const path = reference.slice(MEDIA.length);
    return media?.some((item) => item.type === "image" && item.path === path) ?? false;
  }
  if (reference.startsWith(CONTENT)) {
    const index = Number.parseInt(reference.slice(CONTENT.length), 10);
    return index >= 0 && index < extractContentImageSources(content).length;
  }
  return true;
}

/** A cover that the entry really has: the given one, else its first picture, else none. */
export function normalizeCoverImage(media: Media, content: Text, reference: Text): string | null {
  if (reference && isValid(reference, media, content)) return reference;
  const picture = media?.find((item) => item.type === "image");
  if (picture) return MEDIA + picture.path;
  return extractContentImageSources(content).length > 0 ? `${CONTENT}0` : null;
}
