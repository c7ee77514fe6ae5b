/** From red to green. 0 is not rated. */
export function scoreColor(score: number, isLight: boolean): string {
  if (score <= 0) return isLight ? "#9ca3af" : "#6b7280";
  if (score <= 3) return "#ef4444";
  if (score <= 5) return "#fb923c";
  if (score <= 7) return "#eab308";
  return "#22c55e";
}

/** The fill of a score's button. Dark figures are readable on all four. */
export function scoreClass(score: number): string {
  if (score <= 3) return "bg-red-500 text-slate-950";
  if (score <= 5) return "bg-orange-400 text-slate-950";
  if (score <= 7) return "bg-yellow-500 text-slate-950";
  return "bg-green-500 text-slate-950";
}

/** A signal colour as text: strong enough to read on every theme. */
export const asTextColor = (color: string): string => `color-mix(in srgb, ${color} 55%, var(--text-primary))`;

export interface TierStyle {
  /** The outline inside. */
  ring: string;
  /** The shadow outside. */
  glow: string;
  textColor: string;
  gradientFrom: string;
  gradientTo: string;
}

const tier = (rgb: string, [ring, glow, from]: [number, number, number], text: string): TierStyle => ({
  ring: `rgba(${rgb},${ring})`,
  glow: `0 0 20px rgba(${rgb},${glow})`,
  textColor: text,
  gradientFrom: `rgba(${rgb},${from})`,
  gradientTo: `rgba(${rgb},0.03)`,
});

/** The look of a rated area. A ten is gold, a tier of its own. */
export function scoreTierStyle(score: number, isLight: boolean): TierStyle {
  const text = (light: string, dark: string) => (isLight ? light : dark);
  if (score <= 0) {
    return {
      ring: isLight ? "rgba(209,213,219,0.5)" : "rgba(255,255,255,0.06)",
      glow: "none",
      textColor: text("#9ca3af", "#4b5563"),
      gradientFrom: "transparent",
      gradientTo: "transparent",
    };
  }
  if (score <= 3) return tier("239,68,68", [0.4, 0.15, 0.15], text("#dc2626", "#f87171"));
  if (score <= 5) return tier("249,115,22", [0.4, 0.15, 0.15], text("#ea580c", "#fb923c"));
  if (score <= 7) return tier("234,179,8", [0.4, 0.12, 0.12], text("#ca8a04", "#facc15"));
  if (score <= 9) return tier("34,197,94", [0.4, 0.15, 0.15], text("#16a34a", "#4ade80"));
  return {
    ring: "rgba(234,179,8,0.5)",
    glow: "0 0 25px rgba(234,179,8,0.2)",
    textColor: text("#b45309", "#fbbf24"),
    gradientFrom: "rgba(234,179,8,0.18)",
    gradientTo: "rgba(249,115,22,0.05)",
  };
}

const box = (rgb: string, lightText: string, darkText: string, bar: string) => (isLight: boolean) => ({
  background: `rgba(${rgb},${isLight ? 0.12 : 0.15})`,
  color: isLight ? lightText : darkText,
  outline: `rgba(${rgb},0.3)`,
  bar,
});

const HAPPINESS_BOXES = {
  low: box("239,68,68", "#dc2626", "#f87171", "#ef4444"),
  fair: box("249,115,22", "#ea580c", "#fb923c", "#f97316"),
  good: box("234,179,8", "#ca8a04", "#facc15", "#eab308"),
  high: box("34,197,94", "#16a34a", "#4ade80", "#22c55e"),
};

/** The large figure of a week's happiness. */
export function happinessBox(score: number, isLight: boolean) {
  const level = score <= 3 ? "low" : score <= 5 ? "fair" : score <= 7 ? "good" : "high";
  return HAPPINESS_BOXES[level](isLight);
}
