/*
 * Holds the table of avatar outfits and decides which of them may be offered to a given avatar.
 * The rows go through one builder that fills in the default gender, and the id type is derived
 * from the table, so a new row extends it as well. The check reads a row's conditions against the
 * avatar's gender, an achievement lookup and a list of unlocked items, which the caller hands in.
 */
import type { AvatarConfig, Option } from "./catalogue";

/** Under which conditions the builder offers an outfit; a bought or won one is always offered. */
interface OutfitConditions {
  gender: "both" | "female" | "male";
  requiresBeta?: true;
  requiresAchievement?: string;
  shopOnly?: true;
}

/**
 * The conditions are spread last, so a gender given there replaces the default "both". The literal
 * type of the value is kept, which lets OutfitId be a union of ids rather than plain string.
 */
const outfit = <const Value extends string>(
  value: Value,
  name: string,
  conditions: Partial<OutfitConditions> = {},
): Option<Value> & OutfitConditions => ({ name, value, gender: "both", ...conditions });

export const OUTFITS = [
  outfit("casual", "Casual"),
  outfit("dress", "Dress", { gender: "female" }),
  outfit("hoodie", "Hoodie"),
  outfit("beta-legend-hoodie", "Beta Legend Hoodie", { requiresBeta: true }),
  outfit("dino-sweater", "Dino Sweater", { requiresAchievement: "dino_superfan" }),
  outfit("dino-sweater-rainbow", "Rainbow Dino Sweater (Brix Special)", {
    requiresAchievement: "dino_master_brix",
  }),
  outfit("christmas-sweater", "Christmas Sweater 🎄", { requiresAchievement: "christmas_spirit" }),
  outfit("sparkle-hoodie", "Sparkle Hoodie ✨", { requiresAchievement: "you_are_special" }),
  outfit("sudoku-legend-sweater", "Sudoku Legend Sweater 👑", { requiresAchievement: "sudoku_legend" }),
  outfit("yinyang-sweater", "Yin-Yang Sweater ☯\uFE0F", { requiresAchievement: "binary_master" }),
  outfit("raccoon-hoodie", "Raccoon Hoodie 🦝"),
  outfit("sunset-hoodie", "Sunset Hoodie 🌇", { shopOnly: true }),
  outfit("forest-hoodie", "Forest Hoodie 🌲", { shopOnly: true }),
  outfit("midnight-hoodie", "Midnight Hoodie 🌙", { shopOnly: true }),
  outfit("heart-hoodie", "Heart Hoodie 💜", { shopOnly: true }),
  outfit("cozy-sweater", "Cozy Sweater 🧶", { shopOnly: true }),
  outfit("striped-pullover", "Striped Pullover ⛵", { shopOnly: true }),
  outfit("ocean-hoodie", "Ocean Hoodie 🌊", { shopOnly: true }),
  outfit("lava-hoodie", "Lava Hoodie 🌋", { shopOnly: true }),
  outfit("sakura-cardigan", "Sakura Cardigan 🌸", { shopOnly: true }),
];

export type OutfitId = (typeof OUTFITS)[number]["value"];

interface UnlockedItem {
  item_type: string;
  item_id: string;
}

/**
 * Type and id must both match, so an accessory with the same id does not unlock an outfit.
 */
export const isItemUnlocked = (
  items: readonly UnlockedItem[],
  type: "outfit" | "accessory",
  id: string,
): boolean => items.some(({ item_type, item_id }) => item_type === type && item_id === id);

/**
 * The order of the checks decides. Gender comes first and holds for unlocked items too: "dress"
 * with gender "male" is refused whatever the list holds. An unlocked outfit then skips the
 * remaining conditions.
 */
export function isOutfitAvailable(
  { value, gender, requiresBeta, requiresAchievement, shopOnly }: (typeof OUTFITS)[number],
  config: Pick<AvatarConfig, "gender">,
  hasAchievement: (id: string) => boolean,
  items: readonly UnlockedItem[],
): boolean {
  if (gender !== "both" && gender !== config.gender) return false;
  if (isItemUnlocked(items, "outfit", value)) return true;
  // The raccoon hoodie carries no shopOnly flag in the table, so it is named here.
  if (shopOnly || value === "raccoon-hoodie") return false;
  if (requiresBeta && !hasAchievement("beta_legend")) return false;
  return !requiresAchievement || hasAchievement(requiresAchievement);
}
