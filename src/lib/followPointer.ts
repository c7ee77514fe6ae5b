interface PointerPath {
  onMove: (event: PointerEvent) => void;
  /** Without an event when the gesture was taken away: by a scroll, a call, a second finger. */
  onEnd: (event?: PointerEvent) => void;
  /** While true, a finger moves what it holds and not the page. */
  holdsPage?: () => boolean;
}

/** Follows a pressed pointer over the whole window until it is let go. Answers how to end that early. */
export function followPointer({ onMove, onEnd, holdsPage = () => true }: PointerPath): () => void {
  const watch = new AbortController();
  const { signal } = watch;
  const end = (event?: PointerEvent) => {
    watch.abort();
    onEnd(event);
  };
  addEventListener("pointermove", onMove, { signal });
  addEventListener("pointerup", end, { signal });
  addEventListener("pointercancel", () => end(), { signal });
  const holdPage = (event: TouchEvent) => {
    if (holdsPage() && event.cancelable) event.preventDefault();
  };
  addEventListener("touchmove", holdPage, { passive: false, signal });
  return () => watch.abort();
}
