import type { AudioPlaybackValue } from "#/content/player/context";
import { followPointer, mayHoldPage } from "#/lib/followPointer";
import { createDragGhost } from "../../dragGhost";
import { caretRangeAtPoint } from "./caretRange";
import { CLIP } from "./embeds";

const LONG_PRESS_MS = 500;
const STILL = 10;

export const clipAround = (target: EventTarget | null): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>(CLIP) : null;

/** Every clip shows whether it is the one that sounds, and can be carried. */
export function prepareClips(surface: HTMLElement, playing: string | undefined): void {
  for (const clip of surface.querySelectorAll<HTMLElement>(CLIP)) {
    mayHoldPage(clip);
    clip.classList.toggle("audio-playing", playing !== undefined && clip.dataset.audioSrc === playing);
  }
}

export function toggleClip(clip: HTMLElement, player: AudioPlaybackValue): void {
  const { audioSrc: src, audioName } = clip.dataset;
  if (!src) return;
  const isCurrent = player.currentTrack?.src === src;
  if (isCurrent && player.isPaused) player.resume();
  else if (isCurrent && player.isPlaying) player.pause();
  else player.play({ src, name: audioName || "Audio" });
}

interface ClipPress {
  /** The clip was lifted: the click that follows isn't meant for it. */
  onLifted: () => void;
  /** It was put down where it stood. */
  onLongPress: () => void;
  /** It was put down elsewhere in the text. */
  onMoved: (to: Range) => void;
}

/** A long press lifts a clip; it can then be carried to another place in the text. */
export function startClipPress(
  start: PointerEvent,
  clip: HTMLElement,
  surface: HTMLElement,
  { onLifted, onLongPress, onMoved }: ClipPress,
): void {
  let ghost: ReturnType<typeof createDragGhost> | undefined;
  const distance = (now: PointerEvent) =>
    Math.hypot(now.clientX - start.clientX, now.clientY - start.clientY);

  const lift = () => {
    clip.classList.add("drag-gradient-active");
    try {
      navigator.vibrate?.(15);
    } catch {
      // Some web views refuse: then it is felt less.
    }
    ghost = createDragGhost({ name: clip.dataset.audioName ?? "" }, start.clientX, start.clientY);
  };
  const timer = setTimeout(lift, LONG_PRESS_MS);

  const stopFollowing = followPointer({
    holdsPage: () => ghost !== undefined,
    onMove: (now) => {
      if (ghost) return ghost.moveTo(now.clientX, now.clientY);
      if (distance(now) <= STILL) return;
      clearTimeout(timer);
      stopFollowing();
    },
    onEnd: (end) => {
      clearTimeout(timer);
      if (!ghost) return;
      ghost.leave(0.3, 160);
      clip.classList.remove("drag-gradient-active");
      if (!end) return;
      onLifted();
      if (distance(end) < STILL) return onLongPress();
      const range = caretRangeAtPoint(end.clientX, end.clientY);
      if (!range || !surface.contains(range.startContainer) || clip.contains(range.startContainer)) return;
      onMoved(range);
    },
  });
}
