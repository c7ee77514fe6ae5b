import { useEffect, useState } from "react";

export interface TargetBox {
  top: number;
  left: number;
  width: number;
  height: number;
}

const MARGIN = 8;
/** A page gets this long to appear, to stop changing, and to scroll its target into view. */
const FIRST_LOOK_MS = 100;
const CALM_MS = 150;
const SCROLL_MS = 500;

/** Marks what the tour itself draws: watching it would never end. */
export const TOUR_OVERLAY = "data-tour-overlay";

const isOwnDrawing = (node: Node) =>
  Boolean((node instanceof Element ? node : node.parentElement)?.closest(`[${TOUR_OVERLAY}]`));

function boxAround(element: Element): TargetBox {
  const { top, left, width, height } = element.getBoundingClientRect();
  return {
    top: top - MARGIN,
    left: left - MARGIN,
    width: width + 2 * MARGIN,
    height: height + 2 * MARGIN,
  };
}

const DISTANCE = 16;

/** The card stands at half the window's height; where it would hide what it is about, below that or above. */
export function cardTop(box: TargetBox, card: { left: number; height: number }, viewHeight: number): number {
  const middle = (viewHeight - card.height) / 2;
  const boxEnd = box.top + box.height;
  const hides = box.left + box.width > card.left && box.top < middle + card.height && boxEnd > middle;
  if (!hides) return middle;
  const below = boxEnd + DISTANCE;
  if (below + card.height + DISTANCE <= viewHeight) return below;
  const above = box.top - DISTANCE - card.height;
  return above >= DISTANCE ? above : middle;
}

const isSame = (a: TargetBox | null, b: TargetBox) =>
  a?.top === b.top && a.left === b.left && a.width === b.width && a.height === b.height;

/** The first match that is drawn: each width of window hides the other's controls. */
const findTarget = (selector: string) =>
  [...document.querySelectorAll(selector)].find((element) => element.getClientRects().length > 0);

function scrollIntoView(element: Element): void {
  const isCalm = matchMedia("(prefers-reduced-motion: reduce)").matches;
  element.scrollIntoView({ behavior: isCalm ? "auto" : "smooth", block: "center" });
}

/**
 * Where the wanted element stands in the window, also after the page has changed under it. While there is
 * no such element the last place stays.
 */
export function useTargetBox(selector: string | null, path: string): TargetBox | null {
  const [box, setBox] = useState<TargetBox | null>(null);

  useEffect(() => {
    if (selector === null) {
      setBox(null);
      return;
    }
    let found: Element | undefined;
    let calmTimer: ReturnType<typeof setTimeout> | undefined;
    let scrollTimer: ReturnType<typeof setTimeout> | undefined;
    const measure = () => {
      if (!found?.isConnected) return;
      const next = boxAround(found);
      setBox((before) => (isSame(before, next) ? before : next));
    };
    const look = () => {
      const target = findTarget(selector);
      if (!target) return;
      if (target === found) {
        measure();
        return;
      }
      found = target;
      scrollIntoView(target);
      clearTimeout(scrollTimer);
      scrollTimer = setTimeout(measure, SCROLL_MS);
    };
    const lookAfter = (ms: number) => {
      clearTimeout(calmTimer);
      calmTimer = setTimeout(look, ms);
    };

    lookAfter(FIRST_LOOK_MS);
    const watcher = new MutationObserver((changes) => {
      const isPage = changes.some(({ addedNodes, removedNodes, target }) =>
        [target, ...addedNodes, ...removedNodes].every((node) => !isOwnDrawing(node)),
      );
      if (isPage) lookAfter(CALM_MS);
    });
    watcher.observe(document.body, { childList: true, subtree: true });
    window.addEventListener("resize", look);
    return () => {
      clearTimeout(calmTimer);
      clearTimeout(scrollTimer);
      watcher.disconnect();
      window.removeEventListener("resize", look);
    };
  }, [selector, path]);
  return box;
}
