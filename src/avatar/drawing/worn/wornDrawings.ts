import type { ItemDrawings } from "../itemDrawing";
import { GlassesLayer } from "./glasses";
import { CatHatLayer, SnapbackCapLayer, SudokuLegendBeanieLayer } from "./hats";
import { BowLayer, EarringsLayer } from "./jewellery";

/** What is worn on head and neck and doesn't come from the shop. */
export const WORN_DRAWINGS: ItemDrawings = {
  sudokuLegendBeanie: SudokuLegendBeanieLayer,
  catHat: CatHatLayer,
  snapbackCap: SnapbackCapLayer,
  glasses: GlassesLayer,
  earrings: EarringsLayer,
  bow: BowLayer,
};
