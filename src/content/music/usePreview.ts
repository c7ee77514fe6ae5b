import { useCallback, useEffect, useRef, useState } from "react";

interface Preview {
  id: string;
  audio: HTMLAudioElement;
}

/**
 * A short listen to a song, beside the journal's own player. One preview sounds at a time; a paused one
 * goes on where it stopped.
 */
export function usePreview() {
  const preview = useRef<Preview | null>(null);
  /** Counts the requests: an address that comes after another press isn't played. */
  const requests = useRef(0);
  const [playingId, setPlayingId] = useState<string | null>(null);
  /** 0 to 100. */
  const [progress, setProgress] = useState(0);

  const pause = useCallback(() => {
    requests.current++;
    preview.current?.audio.pause();
    setPlayingId(null);
  }, []);

  const release = useCallback(() => {
    requests.current++;
    preview.current?.audio.pause();
    preview.current?.audio.removeAttribute("src");
    preview.current = null;
    setPlayingId(null);
    setProgress(0);
  }, []);

  /** False when there is nothing to hear. `findAddress` is asked once for each song. */
  const play = useCallback(
    async (id: string, findAddress: () => string | null | undefined | Promise<string | null | undefined>) => {
      if (preview.current && preview.current.id !== id) release();
      const request = ++requests.current;
      if (!preview.current) {
        const address = await findAddress();
        if (request !== requests.current) return true;
        if (!address) return false;
        const audio = new Audio(address);
        audio.volume = 0.5;
        audio.addEventListener("ended", () => {
          setPlayingId(null);
          setProgress(0);
        });
        preview.current = { id, audio };
      }
      setPlayingId(id);
      await preview.current.audio.play();
      return true;
    },
    [release],
  );

  useEffect(() => {
    if (playingId === null) return;
    const timer = setInterval(() => {
      const audio = preview.current?.audio;
      if (audio?.duration) setProgress((audio.currentTime / audio.duration) * 100);
    }, 100);
    return () => clearInterval(timer);
  }, [playingId]);
  useEffect(() => release, [release]);

  return { playingId, progress, play, pause, release };
}
