import type { ItemDrawings } from "../itemDrawing";
import { FireworksLayer } from "./FireworksLayer";
import { SquirrelLayer } from "./SquirrelLayer";
import { WalkingCatLayer } from "./WalkingCatLayer";

/** Scenery, effects and animals that don't come from the shop. */
export const SCENERY_DRAWINGS: ItemDrawings = {
  fireworks: FireworksLayer,
  squirrel: SquirrelLayer,
  walkingCat: WalkingCatLayer,
};
