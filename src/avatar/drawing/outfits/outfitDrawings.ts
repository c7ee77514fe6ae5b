import type { ComponentType } from "react";
import type { OutfitId } from "../../outfits";
import type { OutfitProps } from "./Body";
import { DinoSweater, RainbowDinoSweater } from "./dinos";
import { ForestHoodie, HeartHoodie, LavaHoodie, MidnightHoodie, OceanHoodie, SunsetHoodie } from "./hoodies";
import { CozySweater, SakuraCardigan, StripedPullover } from "./knitwear";
import { BetaLegendHoodie, SparkleHoodie, SudokuLegendSweater } from "./legends";
import { Casual, Dress, Hoodie } from "./plain";
import { RaccoonHoodie } from "./RaccoonHoodie";
import { ChristmasSweater, YinYangSweater } from "./sweaters";

/** Where the renderer finds each outfit. */
export const OUTFIT_DRAWINGS: Record<OutfitId, ComponentType<OutfitProps>> = {
  casual: Casual,
  dress: Dress,
  hoodie: Hoodie,
  "beta-legend-hoodie": BetaLegendHoodie,
  "dino-sweater": DinoSweater,
  "dino-sweater-rainbow": RainbowDinoSweater,
  "christmas-sweater": ChristmasSweater,
  "sparkle-hoodie": SparkleHoodie,
  "sudoku-legend-sweater": SudokuLegendSweater,
  "yinyang-sweater": YinYangSweater,
  "raccoon-hoodie": RaccoonHoodie,
  "sunset-hoodie": SunsetHoodie,
  "forest-hoodie": ForestHoodie,
  "midnight-hoodie": MidnightHoodie,
  "heart-hoodie": HeartHoodie,
  "cozy-sweater": CozySweater,
  "striped-pullover": StripedPullover,
  "ocean-hoodie": OceanHoodie,
  "lava-hoodie": LavaHoodie,
  "sakura-cardigan": SakuraCardigan,
};
