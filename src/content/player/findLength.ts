/** Recordings made in a browser are stored without a length; it is found when the end is sought. */
const PAST_THE_END = 1e10;

const SAMPLES_A_SECOND = 8000;

/** Reads a clip to its end, at a rate that takes little memory. */
async function readLength(source: string, signal: AbortSignal): Promise<number> {
  const clip = await (await fetch(source, { signal })).arrayBuffer();
  return (await new OfflineAudioContext(1, 1, SAMPLES_A_SECOND).decodeAudioData(clip)).duration;
}

/** Looks for a clip's length beside the player, so that what sounds isn't disturbed. Ends with the signal. */
export function findLength(source: string, onFound: (seconds: number) => void, wanted: AbortSignal): void {
  const scout = new Audio();
  scout.preload = "metadata";
  const ending = new AbortController();
  const { signal } = ending;
  wanted.addEventListener("abort", () => ending.abort(), { once: true });

  const tell = (duration: number) => {
    if (signal.aborted || duration === Infinity || !(duration > 0)) return;
    ending.abort();
    onFound(duration);
  };
  const look = () => tell(scout.duration);
  const seekEnd = () => {
    if (scout.duration !== Infinity) return;
    scout.currentTime = PAST_THE_END;
    // Firefox seeks nothing in such a recording.
    if (!scout.seeking) readLength(source, signal).then(tell, () => undefined);
  };
  scout.addEventListener("loadedmetadata", seekEnd, { signal });
  scout.addEventListener("durationchange", look, { signal });
  scout.addEventListener("seeked", look, { signal });
  signal.addEventListener("abort", () => scout.removeAttribute("src"), { once: true });
  scout.src = source;
}
