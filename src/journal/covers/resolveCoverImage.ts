import { readMedia } from "#/sync/icloud/readMedia";
import { extractContentImageSources } from "../contentImages";
import type { JournalEntry } from "../entry";
import { cachedCover, keepCover } from "./coverCache";
import { CONTENT, MEDIA, type Media, type Text } from "./coverImage";
import { inTurn } from "./newestFirst";
import { shrinkPicture } from "./shrinkPicture";

/** The picture that a reference names, in its full size. */
async function readPicture(reference: string, content: Text, media: Media): Promise<string | null> {
  if (reference.startsWith(CONTENT)) {
    const index = Number.parseInt(reference.slice(CONTENT.length), 10);
    return extractContentImageSources(content)[index] ?? null;
  }
  if (!reference.startsWith(MEDIA)) return null;
  const path = reference.slice(MEDIA.length);
  const base64 = await readMedia(path);
  const mime = media?.find((item) => item.path === path)?.mime || "image/jpeg";
  return base64 ? `data:${mime};base64,${base64}` : null;
}

interface ResolveOptions {
  /** Under which name the small picture is kept; a file's path is name enough. */
  cacheKey?: string;
  /** Nobody wants the picture any more. */
  signal?: AbortSignal;
}

/** A small picture of the cover; null when there is none or it can't be read. */
export async function resolveCoverImage(
  reference: Text,
  content: Text,
  media: Media,
  { cacheKey = reference?.startsWith(MEDIA) ? reference : "", signal }: ResolveOptions = {},
): Promise<string | null> {
  if (!reference) return null;
  return inTurn(async () => {
    const cached = cachedCover(cacheKey);
    if (cached || signal?.aborted) return cached;
    try {
      const picture = await readPicture(reference, content, media);
      const cover = picture && (await shrinkPicture(picture));
      if (cover && cacheKey) keepCover(cacheKey, cover);
      return cover;
    } catch {
      return null;
    }
  });
}

/** A photo keeps its path for ever; a picture of the text may be another one after each save. */
export function coverKey({ id, coverImage, updatedAt }: JournalEntry): string {
  if (typeof coverImage !== "string") return "";
  return coverImage.startsWith(MEDIA) ? coverImage : `${id}/${updatedAt}/${coverImage}`;
}
