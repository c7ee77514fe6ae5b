/*
 * Works out which accessories can be seen when several are switched on together. A set starts with
 * those that are on, and the rules for hats, glasses and chains delete from it what something else
 * hides. `isOn` keeps telling what was switched on, while `items` holds what is left, so it
 * matters which of them a condition asks.
 */
import {
  ACCESSORY_IDS,
  type Accessories,
  type AccessoryId,
  BUILT_IN_HATS,
  SHOP_GLASSES,
  SHOP_HATS,
} from "../accessories";

const COVERING_GLASSES = ["cyberVisor", "rainbowShades", "pixelShades", "starShades"] as const;

/** Each of these hides those before it; santa hat and beanie may both show. */
const STRONG_HATS = ["raccoonEars", "catHat", "snapbackCap"] as const;

export interface WhatShows {
  items: ReadonlySet<AccessoryId>;
  showsFrontHair: boolean;
  /** Eyes and brows. */
  showsEyes: boolean;
}

/** Of all that is switched on, what can be seen. */
export function whatShows(accessories: Accessories): WhatShows {
  const isOn = (id: AccessoryId) => Object.hasOwn(accessories, id) && accessories[id] === true;
  const items = new Set(ACCESSORY_IDS.filter(isOn));
  // With nothing to keep, the whole group goes.
  const keepOnly = (kept: AccessoryId | undefined, group: readonly AccessoryId[]) =>
    group.filter((id) => id !== kept).forEach((id) => items.delete(id));

  const strongHat = STRONG_HATS.findLast(isOn);
  if (strongHat) keepOnly(strongHat, BUILT_IN_HATS);
  const hasBuiltInHat = BUILT_IN_HATS.some(isOn);
  // If several are on, the order of SHOP_HATS decides.
  const shopHat = hasBuiltInHat ? undefined : SHOP_HATS.find(isOn);
  keepOnly(shopHat, SHOP_HATS);

  const isCovered = isOn("sunglasses") || isOn("sudokuLegendSunglasses");
  keepOnly(isCovered || isOn("glasses") ? undefined : SHOP_GLASSES.find(isOn), SHOP_GLASSES);
  if (isOn("sudokuLegendSunglasses")) items.delete("sunglasses");
  // Asks `items` because shop glasses may just have been deleted: with glasses and cyberVisor both
  // on, the visor is gone and the eyes must show.
  const showsEyes = !isCovered && !COVERING_GLASSES.some((id) => items.has(id));
  if (!showsEyes) items.delete("catEyes");

  if (isOn("goldChain")) items.delete("silverChain");
  return {
    items,
    showsFrontHair: !hasBuiltInHat && (shopHat === undefined || shopHat === "goldenCrown"),
    showsEyes,
  };
}
