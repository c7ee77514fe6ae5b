import { type RefObject, useEffect, useState } from "react";

/**
 * The time of the drawings' own animations. Left to themselves, thirty moving pictures use up a phone, because
 * each is drawn anew at every frame. So small ones share a clock that ticks twelve times a second, and pauses
 * while the page scrolls; and pictures out of view rest, whatever their size. On a journal that was left open the
 * clock ticks only every third time.
 */

const SMALL_PX = 150;
const TICK_MS = 1000 / 12;
const SCROLL_REST_MS = 150;
const LEFT_ALONE_MS = 60_000;

/** Where pictures stand still for people who ask for less motion: fireworks are lit, and walkers in view. */
export const STILL_SECOND = 115;

const LESS_MOTION = "(prefers-reduced-motion: reduce)";

interface Picture {
  isSmall: boolean;
  isInView: boolean;
  setMoving: (isMoving: boolean) => void;
}

const pictures = new Map<SVGSVGElement, Picture>();
let timer: ReturnType<typeof setInterval> | undefined;
let scrolledAt = 0;
let touchedAt = 0;
let ticks = 0;
let observer: IntersectionObserver | undefined;

const noteScroll = () => (scrolledAt = performance.now());
const TOUCHES = ["pointerdown", "pointermove", "keydown"] as const;
const noteTouch = () => (touchedAt = performance.now());

function tick(): void {
  const now = performance.now();
  if (document.hidden || now - scrolledAt < SCROLL_REST_MS) return;
  if (now - touchedAt > LEFT_ALONE_MS && ++ticks % 3) return;
  for (const [svg, { isSmall, isInView }] of pictures) {
    if (isSmall && isInView) svg.setCurrentTime(now / 1000);
  }
}

function settle(svg: SVGSVGElement, { isSmall, isInView, setMoving }: Picture): void {
  const isCalm = matchMedia(LESS_MOTION).matches;
  if (isCalm || isSmall || !isInView) svg.pauseAnimations();
  else svg.unpauseAnimations();
  if (isCalm) svg.setCurrentTime(STILL_SECOND);
  setMoving(isInView && !isCalm);
}

function settleAll(): void {
  pictures.forEach((picture, svg) => settle(svg, picture));
  startOrStop();
}

function startOrStop(): void {
  const isNeeded =
    !matchMedia(LESS_MOTION).matches &&
    [...pictures.values()].some(({ isSmall, isInView }) => isSmall && isInView);
  if (isNeeded === (timer !== undefined)) return;
  if (isNeeded) {
    timer = setInterval(tick, TICK_MS);
    noteTouch();
    for (const touch of TOUCHES) addEventListener(touch, noteTouch, { capture: true, passive: true });
    addEventListener("scroll", noteScroll, { capture: true, passive: true });
  } else {
    clearInterval(timer);
    timer = undefined;
    for (const touch of TOUCHES) removeEventListener(touch, noteTouch, { capture: true });
    removeEventListener("scroll", noteScroll, { capture: true });
  }
}

function watchView(): IntersectionObserver {
  matchMedia(LESS_MOTION).addEventListener("change", settleAll);
  return new IntersectionObserver((changes) => {
    for (const { target, isIntersecting } of changes) {
      const svg = target as SVGSVGElement;
      const picture = pictures.get(svg);
      if (!picture) continue;
      picture.isInView = isIntersecting;
      settle(svg, picture);
    }
    startOrStop();
  });
}

/** Puts a picture on the clock. Answers whether it may move by itself now. */
export function usePictureClock(picture: RefObject<SVGSVGElement | null>, size: number): boolean {
  const [isMoving, setMoving] = useState(false);
  const isSmall = size < SMALL_PX;
  useEffect(() => {
    const svg = picture.current;
    if (!svg) return;
    const entry = { isSmall, isInView: false, setMoving };
    pictures.set(svg, entry);
    settle(svg, entry);
    observer ??= watchView();
    observer.observe(svg);
    return () => {
      observer?.unobserve(svg);
      pictures.delete(svg);
      startOrStop();
    };
  }, [picture, isSmall]);
  return isMoving;
}
