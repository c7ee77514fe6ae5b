/*
 * Picks the drawing for an outfit's id and hands it the skin tone and arm angles.
 */
import { type ComponentType, createElement } from "react";
import type { OutfitId } from "../../outfits";
import type { OutfitProps } from "./Body";
import { OUTFIT_DRAWINGS } from "./outfitDrawings";
import { Casual } from "./plain";

/**
 * Only the table's own keys count: an unknown id, or a word like "toString", gives `Casual`.
 */
const drawingOf = (outfit: string): ComponentType<OutfitProps> =>
  Object.hasOwn(OUTFIT_DRAWINGS, outfit) ? OUTFIT_DRAWINGS[outfit as OutfitId] : Casual;

/** Everything below the head. */
export const OutfitLayer = ({ outfit, ...figure }: OutfitProps & { outfit: string }) =>
  createElement(drawingOf(outfit), figure);
