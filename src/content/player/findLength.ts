/** Recordings made in a browser are stored without a length; it is found when the end is sought. */
const PAST_THE_END = 1e10;

/** Looks for a clip's length beside the player, so that what sounds isn't disturbed. Ends with the signal. */
export function findLength(source: string, onFound: (seconds: number) => void, wanted: AbortSignal): void {
  const scout = new Audio();
  scout.preload = "metadata";
  const ending = new AbortController();
  const { signal } = ending;
  wanted.addEventListener("abort", () => ending.abort(), { once: true });

  const look = () => {
    const { duration } = scout;
    if (duration === Infinity || !(duration > 0)) return;
    ending.abort();
    onFound(duration);
  };
  const seekEnd = () => {
    if (scout.duration === Infinity) scout.currentTime = PAST_THE_END;
  };
  scout.addEventListener("loadedmetadata", seekEnd, { signal });
  scout.addEventListener("durationchange", look, { signal });
  scout.addEventListener("seeked", look, { signal });
  signal.addEventListener("abort", () => scout.removeAttribute("src"), { once: true });
  scout.src = source;
}
