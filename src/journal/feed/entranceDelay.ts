import type { CSSProperties } from "react";

/**
 * One row after another comes in when the page opens. It stands on what is around a card, not on the card:
 * a card that moves up while somebody searches isn't drawn again.
 */
export const entranceDelay = (index: number) =>
  ({ "--delay": `${Math.min(200, 40 * index)}ms` }) as CSSProperties;
