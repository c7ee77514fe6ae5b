/*
 * Two backdrops, an aurora and a pair of city blocks, each built from a table of shapes plus a few
 * fixed ones. The outer group thins the whole picture, so an opacity in a table is multiplied by
 * it: a curtain of 0.35 under 0.6 shows at 0.21.
 */
import { FINE, line, soft } from "../kit/lines";
import { Loop, Pulse, Sway } from "../kit/motion";

/**
 * Every sway starts and ends at 0, so the loop has no jump, and the differing seconds keep the
 * curtains from moving in step. The path doubles as the React key and must stay unique.
 */
const CURTAINS = [
  {
    d: "M-6 4C-2 -2 4 -3 9 1C5 18 12 34 8 52C6 66 10 76 6 90Q1 80 -4 86C-8 70 -1 54 -4 36C-6 24 -4 14 -6 4Z",
    color: "#34d399",
    opacity: 0.35,
    sway: [0, 3, 0, -2, 0],
    seconds: 8,
  },
  {
    d: "M6 0C11 -3 16 -2 20 2C16 18 22 30 19 46C17 58 20 66 16 76Q12 68 8 73C5 58 11 46 8 32C6 20 9 10 6 0Z",
    color: "#22d3ee",
    opacity: 0.3,
    sway: [0, -3, 0, 2, 0],
    seconds: 10,
  },
  {
    d: "M84 2C88 -2 93 -3 98 0C95 12 100 22 97 36C94 50 100 62 96 75Q91 69 88 78C84 66 88 56 85 44C82 30 88 16 84 2Z",
    color: "#8b5cf6",
    opacity: 0.35,
    sway: [0, -3, 0, 2, 0],
    seconds: 9,
  },
  {
    d: "M95 1C100 -3 105 -2 108 4C106 14 110 26 107 38C104 54 110 70 106 86Q101 80 97 90C93 76 98 64 96 50C92 34 99 18 95 1Z",
    color: "#34d399",
    opacity: 0.3,
    sway: [0, 2, 0, -3, 0],
    seconds: 7,
  },
];

/**
 * The arc at the top changes its shape, not its place. Both paths in between need the same
 * commands in the same order, here M and Q, or they can't blend into each other.
 */
export const AuroraBackgroundLayer = () => (
  <g opacity={0.6}>
    {CURTAINS.map(({ d, color, opacity, sway, seconds }) => (
      <g key={d}>
        <Sway degrees={sway} seconds={seconds} />
        <path d={d} fill={color} opacity={opacity} />
      </g>
    ))}
    <path d="M-6 4Q50 -14 106 4" {...soft(6, "#22d3ee")} opacity={0.5}>
      <Pulse of="d" between={["M-6 4Q50 -14 106 4", "M-6 0Q50 -8 106 0"]} seconds={8} />
    </path>
    <g fill="#e0e7ff">
      <circle cx={8} cy={20} r={1.2}>
        <Pulse of="opacity" between={[0.3, 1]} seconds={2.6} />
      </circle>
      <circle cx={96} cy={26} r={1.2}>
        <Pulse of="opacity" between={[1, 0.3]} seconds={3.2} />
      </circle>
    </g>
  </g>
);

/** A window's place, and how brightly it is lit: always the same, or from, to and seconds. */
const WINDOWS = [
  { x: -5, y: 72, lit: [1, 0.15, 3.4] },
  { x: 0, y: 79, lit: [0.9] },
  { x: -5, y: 94, lit: [0.2, 1, 2.7] },
  { x: 9, y: 58, lit: [1, 0.3, 4.1] },
  { x: 14, y: 66, lit: [0.8] },
  { x: 85, y: 74, lit: [0.25, 1, 3.1] },
  { x: 90, y: 82, lit: [0.75] },
  { x: 99, y: 60, lit: [1, 0.2, 2.3] },
  { x: 104, y: 68, lit: [0.85] },
  { x: 99, y: 84, lit: [0.4, 1, 3.8] },
] as const;

/**
 * Windows come after the walls, which would hide them otherwise. A lit list with one number leaves
 * to and seconds undefined, so no Loop is added and the window keeps its opacity. With 1, 0.15 and
 * 3.4 it dims from 1 to 0.15 and brightens again within 3.4 s.
 */
export const CityLightsBackgroundLayer = () => (
  <g opacity={0.55}>
    <g fill="#1e293b" {...line(FINE, "#475569")}>
      <path d="M6 122V53.5Q6 52 7.5 52H18.5Q20 52 20 53.5V122Z" />
      <path d="M96 122V55.5Q96 54 97.5 54H107.5Q109 54 109 55.5V122Z" />
    </g>
    <g fill="#0f172a" {...line(FINE, "#475569")}>
      <path d="M-8 122V67.5Q-8 66 -6.5 66H4.5Q6 66 6 67.5V122Z" />
      <path d="M82 122V69.5Q82 68 83.5 68H94.5Q96 68 96 69.5V122Z" />
    </g>
    {WINDOWS.map(({ x, y, lit: [from, to, seconds] }) => (
      <rect key={`${x} ${y}`} x={x} y={y} width={2.6} height={2.6} rx={0.4} fill="#fde047" opacity={from}>
        {to !== undefined && <Loop of="opacity" values={[from, to, from]} seconds={seconds} />}
      </rect>
    ))}
  </g>
);
