import type { ItemDrawings } from "./itemDrawing";
import { SCENERY_DRAWINGS } from "./scenery/sceneryDrawings";
import { SHOP_DRAWINGS } from "./shop/shopDrawings";
import { WORN_DRAWINGS } from "./worn/wornDrawings";

/** Where the renderer finds each item. */
export const ITEM_DRAWINGS: ItemDrawings = { ...WORN_DRAWINGS, ...SCENERY_DRAWINGS, ...SHOP_DRAWINGS };
