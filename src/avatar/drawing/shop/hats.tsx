/*
 * Five hats, each a stack of shapes from back to front. The order does much of the work: brims and
 * bands are drawn late to cover the lower edges of what they sit on. Small lights and flames pulse
 * with periods of their own, while the straw and bucket hats stand still.
 */
import { CapShell } from "../kit/caps";
import { Gradient, usePaint } from "../kit/definitions";
import { FINE, line, MAIN, PART, soft } from "../kit/lines";
import { Grow, Pulse } from "../kit/motion";
import { starPath } from "../kit/signs";

/** They grow about the corner of the frame, and so lick to the right as well; the last one has a long root. */
const FLAMES = [
  { d: "M23 14Q21.5 6 27.6 -4Q27.6 1 31 4.6Q33 9 31.5 14Z", fill: "#fbbf24", growth: 1.25, seconds: 0.9 },
  {
    d: "M46 8Q44.5 -2 50.8 -11Q50.6 -6 54.4 -2.6Q56.4 3 54.6 8Z",
    fill: "#f97316",
    growth: 1.35,
    seconds: 1.2,
  },
  {
    d: "M50 17L69 12Q67.5 6 73 -3Q73 1.4 76.4 5Q78 9 77 14L50 22Z",
    fill: "#fbbf24",
    growth: 1.2,
    seconds: 0.75,
  },
];

/**
 * The flames come before the shell, which hides their roots as they grow and shrink. Scaling about
 * 0, 0 moves them as well: at 1.35 the tip at 50.8, -11 goes to about 68.6, -14.9. A larger growth
 * therefore pushes a flame further right and needs a longer root.
 */
export function PhoenixHoodLayer() {
  // The gradient's name has to be the same in Gradient and in paint, or the shell loses its fill.
  const paint = usePaint();
  return (
    <g>
      <Gradient name="w3-phoenix" to="up" stops={["#dc2626", "#f97316", "#fbbf24"]} at={[0, 0.55, 1]} />
      {FLAMES.map(({ d, fill, growth, seconds }) => (
        <Grow key={d} factors={[1, growth, 1]} seconds={seconds}>
          <path d={d} fill={fill} {...line(PART, "#991b1b")} />
        </Grow>
      ))}
      <CapShell fill={paint("w3-phoenix")} outline="#991b1b" top={2} foot={30} />
      <path d="M17 27Q50 36 83 27" {...soft(2.4, "#fde047")}>
        <Pulse of="opacity" between={[0.5, 1]} seconds={1.6} />
      </path>
    </g>
  );
}

/**
 * The cone follows the brim, so its foot stands on the brim and not behind it. Its point leans
 * right, to x 61, and the band and stars go on top. The three lights take 1.8, 2.4 and 2 s, so
 * they soon drift apart.
 */
export const WizardHatLayer = () => (
  <g>
    <path
      d="M17.5 26C17.5 13 24 7.5 36 7.5H64C76 7.5 82.5 13 82.5 26Z"
      fill="#312e81"
      {...line(MAIN, "#1e1b4b")}
    />
    <ellipse cx={50} cy={26} rx={33} ry={7} fill="#3730a3" {...line(MAIN, "#1e1b4b")} />
    <path
      d="M29 24.5Q40 8 45.5 -12Q47.5 -18.6 53 -17.8Q59.5 -17 61 -11.4Q57 -13.6 54.6 -11.4Q59.5 8 71 24.5Q50 30 29 24.5Z"
      fill="#312e81"
      {...line(MAIN, "#1e1b4b")}
    />
    <path d="M34 17Q50 20.6 66 17L69.2 22.2Q50 27 30.8 22.2Z" fill="#fbbf24" opacity={0.9} />
    <g fill="#fde047">
      <path d={starPath([50, 7], 4.6)}>
        <Pulse of="opacity" between={[0.4, 1]} seconds={1.8} />
      </path>
      <circle cx={43} cy={13.4} r={1.1}>
        <Pulse of="opacity" between={[1, 0.3]} seconds={2.4} />
      </circle>
      <circle cx={51.6} cy={-4.6} r={1}>
        <Pulse of="opacity" between={[0.3, 1]} seconds={2} />
      </circle>
    </g>
  </g>
);

/**
 * Already holds a fill, so a shape that wants another one must set it after the spread, as the
 * crown's band does.
 */
const GOLD = { fill: "#fbbf24", ...line(MAIN, "#b45309") };

/**
 * The band covers y 17 to 23 and so hides the foot of the points at 19. Its three stones sit at
 * 20, halfway down, and take their outline from the group around them.
 */
export const GoldenCrownLayer = () => (
  <g>
    <path d="M25 19L24 -1L37.5 8.6L50 -5L62.5 8.6L76 -1L75 19Z" {...GOLD} />
    <rect x={24} y={17} width={52} height={6} rx={2} {...GOLD} fill="#f59e0b" />
    <g {...line(FINE, "#b45309")}>
      <circle cx={50} cy={3} r={2.4} fill="#dc2626" />
      <circle cx={36} cy={20} r={1.9} fill="#2563eb" />
      <circle cx={50} cy={20} r={1.9} fill="#16a34a" />
      <circle cx={64} cy={20} r={1.9} fill="#dc2626" />
    </g>
    <circle cx={28} cy={4.6} r={1.3} fill="#fde047">
      <Pulse of="opacity" between={[1, 0.4]} seconds={1.4} />
    </circle>
  </g>
);

/**
 * The brim is drawn after the red ribbon and hides its lower edge, so the ribbon seems to run
 * round behind it. The faint arcs suggest the weave.
 */
export const StrawHatLayer = () => (
  <g>
    <path
      d="M18 20C18 10.5 25.5 10 28.5 4.5Q33 -3 50 -3Q67 -3 71.5 4.5C74.5 10 82 10.5 82 20Z"
      fill="#fcd34d"
      {...line(MAIN, "#b45309")}
    />
    <path d="M34 3Q50 -0.5 66 3M30 8.4Q50 4.4 70 8.4" {...soft(FINE, "#b45309")} opacity={0.4} />
    <path d="M21 13Q50 9.5 79 13L81.4 19H18.6Z" fill="#dc2626" />
    <ellipse cx={50} cy={20} rx={41} ry={6} fill="#fbbf24" {...line(MAIN, "#b45309")} />
    <path d="M19 20.6Q50 25.4 81 20.6" {...soft(FINE, "#b45309")} opacity={0.4} />
  </g>
);

/**
 * The outline is set on the group and inherited by crown and brim; the two seams replace it with a
 * thinner one. The brim comes after the crown and covers its foot at y 24.
 */
export const BucketHatLayer = () => (
  <g {...line(MAIN, "#365314")}>
    <path d="M18 24L21.4 10Q22.8 4 30 4H70Q77.2 4 78.6 10L82 24Z" fill="#4d7c0f" />
    <path d="M24 11Q50 7.6 76 11" {...soft(FINE, "#365314")} opacity={0.6} />
    <path d="M18 21.5Q50 17 82 21.5L89 30.4Q90 34 86 33.2Q50 26.4 14 33.2Q10 34 11 30.4Z" fill="#65a30d" />
    <path d="M16.4 27.6Q50 21.6 83.6 27.6" {...soft(FINE, "#365314")} opacity={0.4} />
  </g>
);
