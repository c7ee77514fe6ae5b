interface PointerPath {
  onMove: (event: PointerEvent) => void;
  /** Without an event when the gesture was taken away: by a scroll, a call, a second finger. */
  onEnd: (event?: PointerEvent) => void;
  /** While true, the finger moves what it carries and not the page (see `mayHoldPage`). */
  holdsPage?: () => boolean;
}

let isPageHeld = () => false;

const holdPage = (event: TouchEvent) => {
  if (isPageHeld() && event.cancelable) event.preventDefault();
};

/**
 * For what can be carried and scrolled alike. It must be said beforehand: browsers decide at the first
 * touch whether anybody may keep the page from scrolling.
 */
export const mayHoldPage = (element: HTMLElement): void =>
  element.addEventListener("touchmove", holdPage, { passive: false });

/** Follows a pressed pointer over the whole window until it is let go. Answers how to end that early. */
export function followPointer({ onMove, onEnd, holdsPage = () => false }: PointerPath): () => void {
  const watch = new AbortController();
  const { signal } = watch;
  const end = (event?: PointerEvent) => {
    watch.abort();
    onEnd(event);
  };
  isPageHeld = holdsPage;
  signal.addEventListener("abort", () => (isPageHeld = () => false));
  addEventListener("pointermove", onMove, { signal });
  addEventListener("pointerup", end, { signal });
  addEventListener("pointercancel", () => end(), { signal });
  return () => watch.abort();
}
