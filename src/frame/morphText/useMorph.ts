import { type RefObject, useLayoutEffect, useRef } from "react";
import { useLatest } from "#/lib/useLatest";
import { whenIdle } from "#/lib/whenIdle";

export interface MorphStates {
  initial: Keyframe;
  animate: Keyframe;
  exit: Keyframe;
  transition: KeyframeAnimationOptions;
}

interface Letter {
  node: HTMLElement;
  left: number;
  top: number;
}

const lettersOf = (stage: HTMLElement) =>
  new Map<string, Letter>(
    Array.from(stage.querySelectorAll<HTMLElement>("[data-letter]"), (node) => [
      node.dataset.letter ?? "",
      { node, left: node.offsetLeft, top: node.offsetTop },
    ]),
  );

const wantsNoMotion = () => document.hidden || matchMedia("(prefers-reduced-motion: reduce)").matches;

/**
 * Moves the letters of one text into the next: shared ones glide from their old place, new ones come, the
 * others fade where they stood. The stage's letters carry their identity in `data-letter`.
 */
export function useMorph(stage: RefObject<HTMLElement | null>, text: string, states: MorphStates): void {
  const before = useRef<Map<string, Letter> | null>(null);
  const latest = useLatest(states);

  useLayoutEffect(() => {
    const element = stage.current;
    if (!element) return;
    const old = before.current;
    // The first text doesn't move: where its letters stand is looked up when there is time.
    if (!old) return whenIdle(() => (before.current = lettersOf(element)));
    const now = lettersOf(element);
    before.current = now;
    if (wantsNoMotion()) return;
    const { initial, animate, exit, transition } = latest.current;

    for (const [id, { node, left, top }] of now) {
      const from = old.get(id);
      if (!from) node.animate([initial, animate], transition);
      else if (from.left !== left || from.top !== top) {
        node.animate({ translate: [`${from.left - left}px ${from.top - top}px`, "0 0"] }, transition);
      }
    }
    for (const [id, { node, left, top }] of old) {
      if (now.has(id)) continue;
      const leaving = node.cloneNode(true) as HTMLElement;
      delete leaving.dataset.letter;
      Object.assign(leaving.style, { position: "absolute", left: `${left}px`, top: `${top}px` });
      element.append(leaving);
      leaving.animate([animate, exit], { ...transition, fill: "forwards" }).onfinish = () => leaving.remove();
    }
  }, [stage, text, latest]);
}
