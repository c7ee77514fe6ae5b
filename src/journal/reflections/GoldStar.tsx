import { Star } from "lucide-react";

/** Sits on the corner of a ten. */
export const GoldStar = () => (
  <Star
    aria-hidden="true"
    className="star-pulse absolute -top-2 -right-2 z-10 size-6 fill-amber-400 text-amber-500 drop-shadow"
  />
);
