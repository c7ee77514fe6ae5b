import type { CSSProperties } from "react";

/** The colours of something special. */
export interface RowLook {
  /** The background runs through them, faintly. */
  hues: readonly string[];
  /** The first hue, if left out. */
  border?: string;
  /** A row of one hue glows in it; one of several only in this. */
  glow?: string;
  /** Nearly black, in every theme. */
  isNight?: boolean;
  /** The second line runs through them. */
  lineHues?: readonly string[];
  shimmers?: boolean;
}

const NIGHT = "#0b1220";

/** "#b91c1c" at the alpha 0x30 is "#b91c1c30". */
const runThrough = ([first = "", ...more]: readonly string[]) =>
  more.length > 0 ? [first, ...more].map((hue) => `${hue}30`) : [`${first}30`, `${first}14`];

export function rowStyle({ hues, border = hues[0], glow, isNight }: RowLook): CSSProperties {
  const shine = glow ?? (hues.length === 1 ? hues[0] : undefined);
  return {
    borderColor: border,
    backgroundImage: `linear-gradient(135deg, ${runThrough(hues).join(", ")})`,
    ...(isNight && { backgroundColor: NIGHT, color: "#f8fafc" }),
    ...(shine && { boxShadow: `0 0 16px ${shine}40` }),
  };
}

/** Text in several colours. Each leans towards the colour of the text around it, or yellow vanishes on white. */
export const lineStyle = (hues: readonly string[]): CSSProperties => ({
  backgroundImage: `linear-gradient(90deg, ${hues
    .map((hue) => `color-mix(in oklab, ${hue} 45%, var(--line-text, var(--text-primary)))`)
    .join(", ")})`,
});
