import type { ItemDrawings } from "../itemDrawing";
import { BunnyPetLayer } from "./BunnyPetLayer";
import { DaisyCapLayer } from "./caps";

/** The shop's hats, glasses, chains, pets and backgrounds, and the raccoon's tail. */
export const SHOP_DRAWINGS: ItemDrawings = {
  daisyCap: DaisyCapLayer,
  bunnyPet: BunnyPetLayer,
};
