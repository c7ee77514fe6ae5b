const KEPT = 300;
/** Where photos can't be made small, each is read anew: hundreds of them wouldn't fit. */
const LARGEST = 500_000;

/** Small covers as data addresses, the one used last at the end. */
export const coverImageCache = new Map<string, string>();

export function cachedCover(key: string): string | null {
  const cover = coverImageCache.get(key);
  if (!cover) return null;
  coverImageCache.delete(key);
  coverImageCache.set(key, cover);
  return cover;
}

export function keepCover(key: string, cover: string): void {
  if (cover.length > LARGEST) return;
  coverImageCache.set(key, cover);
  const [oldest] = coverImageCache.keys();
  if (coverImageCache.size > KEPT && oldest !== undefined) coverImageCache.delete(oldest);
}
