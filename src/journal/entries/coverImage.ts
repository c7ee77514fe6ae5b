import { api } from "#/bridge/api";
import { coverImageCache, extractContentImageSources } from "../contentImages";
import type { EntryMediaItem } from "../entry";

const MEDIA = "media:";
const CONTENT = "content:";

type Media = readonly EntryMediaItem[] | null | undefined;
type Text = string | null | undefined;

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

/** The address of a cover's picture; null when there is none or it can't be read. */
export async function resolveCoverImage(
  reference: Text,
  content: Text,
  media: Media,
): Promise<string | null> {
  if (reference?.startsWith(CONTENT)) {
    const index = Number.parseInt(reference.slice(CONTENT.length), 10);
    return extractContentImageSources(content)[index] ?? null;
  }
  if (!reference?.startsWith(MEDIA)) return null;
  const path = reference.slice(MEDIA.length);
  const cached = coverImageCache.get(path);
  if (cached) return cached;
  try {
    const base64 = await api().files.read(path);
    if (!base64) return null;
    const mime = media?.find((item) => item.path === path)?.mime ?? "image/jpeg";
    const address = `data:${mime};base64,${base64}`;
    coverImageCache.set(path, address);
    return address;
  } catch {
    return null;
  }
}
