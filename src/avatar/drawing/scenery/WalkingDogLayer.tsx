/*
 * Draws a dog that walks left, turns and walks back, on a loop of 20 s. Shift moves the outer
 * group and Grow flips the drawing inside it, and both take their timing from WALK, so the turn
 * falls in the pause. The dog is drawn facing right, hence the factor -1 on the way left. Shift
 * stands outside the scale of 1.4, so its distances are not enlarged.
 */
import { Tail } from "../kit/animals";
import { line, soft } from "../kit/lines";
import { Grow, Loop, Pulse, Shift, Turn } from "../kit/motion";

/**
 * Must stand above FUR, which uses it as soon as the module loads.
 */
const OUTLINE = "#92400e";
/**
 * Holds ready SVG attributes and no outline key, so Tail is given its two colours separately.
 */
const FUR = { fill: "#d97706", ...line(0.8, OUTLINE) };

/** Out to the left, a turn, and back again. */
const WALK = { seconds: 20, keyTimes: [0, 0.45, 0.5, 1] };

/**
 * One pair of legs, 1.3 either side of x: for x 4 they stand at 2.7 and 5.3. The two pairs get
 * opposite opacity lists, so one is faint while the other is strong, and that stands in for steps.
 */
const Legs = ({ x, opacity }: { x: number; opacity: readonly number[] }) => (
  <g>
    <Loop of="opacity" values={opacity} seconds={0.4} />
    {[x - 1.3, x + 1.3].map((leg) => (
      <g key={leg}>
        <path d={`M${leg} 1.6V5`} {...soft(2.2, OUTLINE)} />
        <path d={`M${leg} 1.6V5`} {...soft(1.1, "#d97706")} />
        <ellipse cx={leg + 0.3} cy={5.6} rx={1.3} ry={0.8} fill="#fbbf24" {...line(0.4, OUTLINE)} />
      </g>
    ))}
  </g>
);

/** Takes the place of the cat. */
export const WalkingDogLayer = () => (
  <g>
    <Shift
      by={[
        [168, 110.6],
        [-49, 110.6],
        [-49, 110.6],
        [168, 110.6],
      ]}
      {...WALK}
    />
    <g transform="scale(1.4)">
      <Grow
        factors={[
          [-1, 1],
          [-1, 1],
          [1, 1],
          [1, 1],
        ]}
        {...WALK}
      >
        <g>
          <Turn degrees={[-20, 20]} about={[-6, -1]} seconds={0.8} />
          <Tail d="M-6 -1Q-9.4 -2 -10 -6" width={1.2} outlineWidth={0.7} fill={FUR.fill} outline={OUTLINE} />
        </g>
        <Legs x={-4} opacity={[1, 0.5, 1]} />
        <Legs x={4} opacity={[0.5, 1, 0.5]} />
        <ellipse rx={7.4} ry={4} {...FUR} />
        <circle cx={7.4} cy={-4} r={4.4} {...FUR} />
        <rect x={9.4} y={-0.8} width={1.6} height={2} rx={0.8} fill="#ec4899">
          <Pulse of="height" between={[2, 2.5]} seconds={0.8} />
        </rect>
        <ellipse cx={10} cy={-2.4} rx={2.8} ry={2} fill="#fbbf24" />
        <path d="M8.4 -1.6Q10 -0.2 11.8 -1.6" {...soft(0.5, "#78350f")} />
        <ellipse cx={12} cy={-3.4} rx={1} ry={0.8} />
        <path
          d="M4 -7.4Q1.4 -6.4 1.6 -2.4Q2.4 -0.2 4 -1Q5.6 -3.4 5.8 -7Z"
          fill="#b45309"
          {...line(0.7, OUTLINE)}
        />
        <path d="M9.4 -7.8Q11 -8.6 11.8 -6.8" {...soft(1.6, "#b45309")} />
        <circle cx={8.4} cy={-5} r={1.3} fill="white" />
        <circle cx={8.7} cy={-4.9} r={0.8} />
        <circle cx={9} cy={-5.2} r={0.3} fill="white" />
      </Grow>
    </g>
  </g>
);
