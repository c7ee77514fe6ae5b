/** The domes that most hair styles start from, open at their foot. */
const FULL = "M18 28Q18 8 35 6Q43 5 50 5Q57 5 65 6Q82 8 82 28";
const LOW = "M18 28Q18 12 35 8Q43 7 50 7Q57 7 65 8Q82 12 82 28";

export const FULL_DOME = `${FULL}Z`;
export const LOW_DOME = `${LOW}Z`;
export const BUZZ_DOME = "M18 28Q18 12 35 8Q43 6 50 6Q57 6 65 8Q82 12 82 28Z";
/** Domes that end lower, in a fringe or a straight edge. */
export const PIXIE_DOME = `${FULL}V32L75 30H25L18 32Z`;
export const SIDE_PART_DOME = `${FULL}V30H18Z`;
export const MESSY_DOME = `${FULL}V32H18Z`;
export const SLICKED_DOME = `${FULL}L80 30H20Z`;
