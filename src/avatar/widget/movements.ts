import type { TargetAndTransition } from "motion/react";

/** The ways in which an avatar can come in. */
export const ENTRANCES: readonly { from: TargetAndTransition; to: TargetAndTransition }[] = [
  {
    from: { scale: 0, opacity: 0, filter: "brightness(2) drop-shadow(0 0 20px rgba(168, 85, 247, 0.8))" },
    to: {
      scale: 1,
      opacity: 1,
      filter: "brightness(1) drop-shadow(0 0 0px rgba(168, 85, 247, 0))",
      transition: { duration: 0.8, ease: "backOut" },
    },
  },
  {
    from: { scale: 0, rotate: -180, opacity: 0 },
    to: { scale: 1, rotate: 0, opacity: 1, transition: { duration: 0.7, ease: "easeOut" } },
  },
  {
    from: { y: -200, opacity: 0, scale: 0.5 },
    to: { y: 0, opacity: 1, scale: 1, transition: { type: "spring", damping: 10, stiffness: 100 } },
  },
  {
    from: { rotateY: 90, opacity: 0, filter: "brightness(3)" },
    to: {
      rotateY: 0,
      opacity: 1,
      filter: "brightness(1)",
      transition: { duration: 0.6, ease: "easeOut" },
    },
  },
  {
    from: { scale: 1.5, opacity: 0, filter: "blur(10px)" },
    to: { scale: 1, opacity: 1, filter: "blur(0px)", transition: { duration: 0.7, ease: "easeInOut" } },
  },
];
export const ENTRANCE_MS = 1000;

/** Where every movement begins and ends, so that one can take over from another. */
export const AT_REST: TargetAndTransition = {
  y: 0,
  rotate: 0,
  rotateY: 0,
  scale: 1,
  opacity: 1,
  filter: "none",
};

export const BOB: TargetAndTransition = {
  ...AT_REST,
  y: [0, -10, 0],
  rotate: [0, 1, -1, 0],
  transition: {
    y: { duration: 3, ease: "easeInOut", repeat: Infinity },
    rotate: { duration: 4, ease: "easeInOut", repeat: Infinity },
  },
};

export const DANCE: TargetAndTransition = {
  rotate: [0, -15, 15, -15, 15, -10, 10, 0],
  y: [0, -20, 0, -15, 0, -10, 0, -5, 0],
  scale: [1, 1.05, 0.95, 1.05, 0.95, 1.02, 0.98, 1],
  transition: { duration: 1.5, ease: "easeInOut", repeat: 1 },
};
export const DANCE_MS = 3000;

export const HOVERED: TargetAndTransition = {
  scale: 1.1,
  rotate: [0, -5, 5, -5, 0],
  transition: { scale: { duration: 0.3 }, rotate: { duration: 0.5, repeat: Infinity } },
};
export const PRESSED: TargetAndTransition = { scale: 0.9 };
