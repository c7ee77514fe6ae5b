import { useEffect, useState } from "react";
import { useWindowEvent } from "#/lib/events";
import { useLatest } from "#/lib/useLatest";
import type { JournalEntry } from "../entry";
import { cachedCover } from "./coverCache";
import { coverKey, resolveCoverImage } from "./resolveCoverImage";

/** The small picture of an entry's cover, as soon as it is there. One that was shown lately is there at once. */
export function useCoverImage(entry: JournalEntry): string | null {
  const key = coverKey(entry);
  const latest = useLatest(entry);
  const [loaded, setLoaded] = useState(() => ({ key, cover: cachedCover(key) }));
  const [asked, setAsked] = useState(0);
  // A photo may come to this device later than its entry.
  useWindowEvent("quillaby:entries-synced", () => {
    if (key && !loaded.cover) setAsked((times) => times + 1);
  });

  useEffect(() => {
    if (!key) return;
    const { coverImage, content, media } = latest.current;
    const unwanted = new AbortController();
    void resolveCoverImage(coverImage, content, media, { cacheKey: key, signal: unwanted.signal }).then(
      (cover) => {
        if (unwanted.signal.aborted) return;
        setLoaded((before) => (before.key === key && before.cover === cover ? before : { key, cover }));
      },
    );
    return () => unwanted.abort();
  }, [key, latest, asked]);
  return loaded.key === key ? loaded.cover : null;
}
