import type { ComponentType } from "react";
import type { OutfitId } from "../../outfits";
import type { OutfitProps } from "./Body";
import { Casual, Dress, Hoodie } from "./plain";
import { ChristmasSweater, YinYangSweater } from "./sweaters";

/** Where the renderer finds each outfit. What is missing here is drawn as `casual`. */
export const OUTFIT_DRAWINGS: Partial<Record<OutfitId, ComponentType<OutfitProps>>> = {
  casual: Casual,
  dress: Dress,
  hoodie: Hoodie,
  "christmas-sweater": ChristmasSweater,
  "yinyang-sweater": YinYangSweater,
};
