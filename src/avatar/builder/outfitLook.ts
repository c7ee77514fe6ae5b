/*
 * Gives special outfits their colours and the badge that tells how they were obtained. Both tables
 * are partial: an outfit without an entry has no look, and its badge depends on its requirements
 * instead.
 */
import type { OUTFITS, OutfitId } from "../outfits";

interface OutfitLook {
  hues: readonly string[];
  glow?: string;
  pulses?: boolean;
}

/**
 * Shared by two outfits below, so a change here recolours both.
 */
const RAINBOW = ["#ef4444", "#f97316", "#eab308", "#22c55e", "#3b82f6", "#8b5cf6"];

/** Special outfits lie on a tint of their own; the others are plain. */
const OUTFIT_LOOKS: Partial<Record<OutfitId, OutfitLook>> = {
  "beta-legend-hoodie": { hues: RAINBOW },
  "dino-sweater": { hues: ["#22c55e", "#15803d"] },
  "dino-sweater-rainbow": { hues: RAINBOW, pulses: true },
  "christmas-sweater": { hues: ["#dc2626", "#ffffff", "#16a34a"] },
  "sparkle-hoodie": { hues: ["#1e3a8a", "#7c3aed"], glow: "#fbbf24" },
  "sudoku-legend-sweater": { hues: ["#0b1220", "#8b5cf6", "#ec4899"], glow: "#8b5cf6" },
  "yinyang-sweater": { hues: ["#000000", "#ffffff", "#000000"], glow: "#9ca3af" },
  "raccoon-hoodie": { hues: ["#6b7280", "#9ca3af", "#4b5563"], glow: "#9ca3af" },
};

export const outfitLook = (id: OutfitId): OutfitLook | undefined => OUTFIT_LOOKS[id];

const EARNED_BADGES: Partial<Record<OutfitId, string>> = {
  "dino-sweater-rainbow": "🦖",
  "christmas-sweater": "🎄",
  "sparkle-hoodie": "⭐",
  "sudoku-legend-sweater": "👑",
  "yinyang-sweater": "☯\uFE0F",
};

/** How somebody came by an outfit. */
export function outfitBadge(
  { value, requiresBeta, requiresAchievement }: (typeof OUTFITS)[number],
  isUnlocked: boolean,
): string | undefined {
  // Being unlocked outranks the requirements: an unlocked "christmas-sweater" shows 🎫, not 🎄.
  if (isUnlocked) return value === "raccoon-hoodie" ? "🦝" : "🎫";
  // An outfit that needs an achievement but has no badge of its own gets 🦕, and its beta
  // requirement is then not looked at.
  if (requiresAchievement) return EARNED_BADGES[value] ?? "🦕";
  return requiresBeta ? "🌈" : undefined;
}
