import { type RefObject, useLayoutEffect, useRef, useState } from "react";
import { getBoardScale } from "./boardScale";

/**
 * The factor at which a board of fixed size fits the window, with everything above and below it in sight. Put
 * `frame` on a box of the shrunk size around the board. With `game-with-board` on the layer and `game-board` on
 * the box, the board stands beside the rest on a phone that lies on its side.
 */
export function useBoardScale(
  width: number,
  height: number,
): { scale: number; frame: RefObject<HTMLDivElement | null> } {
  const frame = useRef<HTMLDivElement>(null);
  const [scale, setScale] = useState(() => getBoardScale(width));
  useLayoutEffect(() => {
    const layer = frame.current?.closest("[data-game]");
    const content = layer?.firstElementChild;
    if (!layer || !(content instanceof HTMLElement)) return;
    const fit = () => {
      const { paddingTop, paddingBottom } = getComputedStyle(layer);
      const room = layer.clientHeight - Number.parseFloat(paddingTop) - Number.parseFloat(paddingBottom);
      const isBeside = getComputedStyle(content).display === "grid";
      const others = isBeside ? 0 : content.offsetHeight - (frame.current?.offsetHeight ?? 0);
      setScale(Math.min(getBoardScale(width), Math.max(0, (room - others) / height)));
    };
    // Also when a line of text comes or goes.
    const observer = new ResizeObserver(fit);
    observer.observe(layer);
    observer.observe(content);
    return () => observer.disconnect();
  }, [width, height]);
  return { scale, frame };
}
