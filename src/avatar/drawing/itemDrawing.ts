import type { ComponentType } from "react";
import type { AccessoryId } from "../accessories";

/** What the renderer tells every item. Most drawings need none of it. */
export interface ItemProps {
  /** The hair's colour, which the bow takes too. */
  color: string;
  eyeColor: string;
  isBlinking: boolean;
}

/** Items, and the two companions that come by themselves. */
export type DrawnId = AccessoryId | "walkingCat" | "snakeGod";

/** Each folder of drawings has one table of this form: what is missing in it leaves a gap. */
export type ItemDrawings = Partial<Record<DrawnId, ComponentType<ItemProps>>>;
