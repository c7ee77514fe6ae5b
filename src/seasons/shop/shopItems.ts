import { SHOP_ACCESSORY_ITEMS } from "#/avatar/shopAccessoryItems";
import { optionName } from "#/avatar/optionNames";
import { type AvatarConfig, DEFAULT_AVATAR_CONFIG } from "#/avatar/catalogue";
import type { AvatarUnlock } from "#/bridge/contract/account";
import { pick } from "#/lib/text";

/** A thing that the avatar can wear or have around it, as the service offers it. */
export interface ShopItem {
  id: string | number;
  itemId: string;
  itemType: string;
  name: string;
  description?: string;
  price: number;
  dealPrice?: number | null;
  /** By how many percent a deal is cheaper. */
  dealPct?: number;
  isFeatured?: boolean;
  /** Whether the account has bought it. It may own it in other ways, too. */
  isPurchased?: boolean;
}

export interface ShopCatalogue {
  success?: boolean;
  balance: number;
  items: readonly ShopItem[];
  /** When the current deals end. */
  dealsRotateAt?: number;
  /** What the account has bought, by `itemId`. */
  purchases: readonly string[];
  error?: string;
}

export const hasDeal = ({ dealPrice }: ShopItem): boolean => typeof dealPrice === "number";

export const effectivePrice = ({ dealPrice, price }: Pick<ShopItem, "dealPrice" | "price">): number =>
  dealPrice ?? price;

/** Somebody wearing the item, to look at before it is bought. */
export function previewAvatarConfig(itemType: string, itemId: string): AvatarConfig {
  const { accessories } = DEFAULT_AVATAR_CONFIG;
  return {
    ...DEFAULT_AVATAR_CONFIG,
    ...(itemType === "outfit" && { outfit: itemId }),
    accessories: { ...accessories, ...(itemType === "accessory" && { [itemId]: true }) },
  };
}

/** The service names its things in English; the reader's own word for them is known here. */
export function itemName(lang: string, { itemType, itemId, name }: ShopItem): string {
  if (itemType === "outfit") return optionName(lang, name);
  const known = SHOP_ACCESSORY_ITEMS.find(({ key }) => key === itemId);
  return known?.en === name ? pick(lang, known) : name;
}

/** Whoever has the achievement has the item. */
export const ACHIEVEMENT_SHOP_ITEMS: readonly (readonly [itemId: string, achievementId: string])[] = [
  ["beta-legend-hoodie", "beta_legend"],
  ["christmas-sweater", "christmas_spirit"],
  ["dino-sweater", "dino_superfan"],
  ["dino-sweater-rainbow", "dino_master_brix"],
  ["yinyang-sweater", "binary_master"],
  ["ant", "antsim_food_15000"],
  ["sudokuLegendSunglasses", "sudoku_legend"],
  ["sudokuLegendBeanie", "sudoku_legend"],
];

/** Bought by the account, unlocked on this device, or earned. */
export function ownedItems(
  { items, purchases }: Pick<ShopCatalogue, "items" | "purchases">,
  unlocks: readonly Pick<AvatarUnlock, "item_type" | "item_id">[],
  hasAchievement: (id: string) => boolean,
): string[] {
  const unlocked = unlocks.filter(({ item_type, item_id }) =>
    items.some(({ itemType, itemId }) => itemType === item_type && itemId === item_id),
  );
  const earned = ACHIEVEMENT_SHOP_ITEMS.filter(([, achievement]) => hasAchievement(achievement));
  return [
    ...new Set([
      ...purchases,
      ...unlocked.map(({ item_id }) => item_id),
      ...earned.map(([itemId]) => itemId),
    ]),
  ];
}
