import type { ItemDrawings } from "../itemDrawing";
import { GlassesLayer } from "./glasses";
import { CatHatLayer } from "./hats";
import { BowLayer, EarringsLayer } from "./jewellery";

/** What is worn on head and neck and doesn't come from the shop. */
export const WORN_DRAWINGS: ItemDrawings = {
  catHat: CatHatLayer,
  glasses: GlassesLayer,
  earrings: EarringsLayer,
  bow: BowLayer,
};
