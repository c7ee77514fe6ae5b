import type { ItemDrawings } from "../itemDrawing";
import { BunnyPetLayer } from "./BunnyPetLayer";

/** The shop's hats, glasses, chains, pets and backgrounds, and the raccoon's tail. */
export const SHOP_DRAWINGS: ItemDrawings = {
  bunnyPet: BunnyPetLayer,
};
