import type { ItemDrawings } from "../itemDrawing";
import { BeardLayer, CatEyesLayer } from "./face";
import { GlassesLayer, SudokuLegendSunglassesLayer, SunglassesLayer } from "./glasses";
import {
  CatHatLayer,
  RaccoonEarsLayer,
  SantaHatLayer,
  SnapbackCapLayer,
  SudokuLegendBeanieLayer,
} from "./hats";
import { BowLayer, EarringsLayer, GoldChainLayer } from "./jewellery";

/** What is worn on head and neck and doesn't come from the shop. */
export const WORN_DRAWINGS: ItemDrawings = {
  santaHat: SantaHatLayer,
  sudokuLegendBeanie: SudokuLegendBeanieLayer,
  raccoonEars: RaccoonEarsLayer,
  catHat: CatHatLayer,
  snapbackCap: SnapbackCapLayer,
  catEyes: CatEyesLayer,
  earrings: EarringsLayer,
  bow: BowLayer,
  glasses: GlassesLayer,
  sunglasses: SunglassesLayer,
  sudokuLegendSunglasses: SudokuLegendSunglassesLayer,
  beard: BeardLayer,
  goldChain: GoldChainLayer,
};
