/*
 * Draws a cat facing right and carries it from x -20 to x 120 in 15 s. The shapes are drawn around
 * 0, 0 and the Shift on the outer group moves them together. No leg really steps: the four strokes
 * fade to 0.4 and back twice a second, which reads as walking.
 */
import { FINE, line, soft } from "../kit/lines";
import { Ear, Tail } from "../kit/animals";
import { Loop, Shift, Turn } from "../kit/motion";

/**
 * The legs use the outline colour, so they stand out from the body.
 */
const FUR = { fill: "#9ca3af", outline: "#4b5563" };

/** Keeps every moving avatar company. */
export const WalkingCatLayer = () => (
  <g>
    <Shift
      by={[
        [-20, 110],
        [120, 110],
      ]}
      seconds={15}
    />
    <g>
      <Turn degrees={[15, -15]} about={[-6, -1]} seconds={1} />
      <Tail d="M-6 -1Q-11 -2 -10.4 -7.4" width={1.4} outlineWidth={0.7} {...FUR} />
    </g>
    <path d="M-4.6 2V5.4M-1.8 2.4V5.4M2 2.4V5.4M4.6 2V5.4" {...soft(1.8, FUR.outline)}>
      <Loop of="opacity" values={[1, 0.4, 1]} seconds={0.5} />
    </path>
    <ellipse rx={7} ry={4} fill={FUR.fill} {...line(FINE, FUR.outline)} />
    <Ear at={[5.6, -5.4]} width={3} height={3.4} tilt={-12} inside="#ec4899" {...FUR} />
    <Ear at={[9.4, -5.2]} width={3} height={3.4} tilt={14} inside="#ec4899" {...FUR} />
    <circle cx={7.6} cy={-2.6} r={3.9} fill={FUR.fill} {...line(FINE, FUR.outline)} />
    <circle cx={8.8} cy={-3.2} r={0.8} />
    <ellipse cx={11} cy={-2} rx={0.8} ry={0.6} fill="#ec4899" />
    <path d="M9.6 -1.4L13.6 -2M9.6 -0.8L13.4 -0.2" {...soft(0.4, FUR.outline)} />
  </g>
);
