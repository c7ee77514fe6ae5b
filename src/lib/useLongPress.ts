import { type MouseEvent, type PointerEvent, useEffect, useRef } from "react";
import { useLatest } from "./useLatest";

const MOVE_TOLERANCE = 10;

/**
 * Handlers that tell a long press from a click. The click that ends a long press is swallowed;
 * a press that wanders off is neither.
 */
export function useLongPress(onLongPress: () => void, { ms = 500, isActive = true } = {}) {
  const latest = useLatest(onLongPress);
  const press = useRef<{ timer: ReturnType<typeof setTimeout>; x: number; y: number } | null>(null);
  const wasLong = useRef(false);

  const cancel = () => {
    if (press.current) clearTimeout(press.current.timer);
    press.current = null;
  };
  useEffect(() => cancel, []);

  return {
    onPointerDown: (event: PointerEvent) => {
      cancel();
      wasLong.current = false;
      if (!isActive) return;
      const timer = setTimeout(() => {
        wasLong.current = true;
        latest.current();
      }, ms);
      press.current = { timer, x: event.clientX, y: event.clientY };
    },
    onPointerMove: (event: PointerEvent) => {
      const start = press.current;
      if (start && Math.hypot(event.clientX - start.x, event.clientY - start.y) > MOVE_TOLERANCE) cancel();
    },
    onPointerUp: cancel,
    onPointerCancel: cancel,
    onPointerLeave: cancel,
    onClickCapture: (event: MouseEvent) => {
      if (!wasLong.current) return;
      wasLong.current = false;
      event.preventDefault();
      event.stopPropagation();
    },
  };
}
