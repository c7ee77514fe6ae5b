/*
 * Builds a bat out of rows of text, in which each character stands for a square of 2 by 2 and the
 * squares of one sign are joined into a path. Only right wings are written out, and Mirrored
 * supplies the left ones. All three wing poses are in the drawing at once; flapping comes from
 * switching their opacities.
 */
import { Placed } from "../kit/animals";
import { line } from "../kit/lines";
import { Loop, Pulse, Shift } from "../kit/motion";
import { Mirrored } from "../kit/signs";

const DARK = "#202020";

/** The squares of 2 by 2 that hold `sign`, as one path: between single squares there would be gaps. */
const pixels = (rows: readonly string[], sign: string, left: number, top: number) =>
  rows
    .flatMap((row, y) =>
      Array.from(row, (pixel, x) => (pixel === sign ? `M${left + x * 2} ${top + y * 2}h2v2h-2z` : "")),
    )
    .join("");

/**
 * Six characters from x -6 reach to 6, which is where the wings begin. The first row sets squares
 * at x -6 and 4, so its path is "M-6 -6h2v2h-2zM4 -6h2v2h-2z".
 */
const BODY = ["#....#", "##..##", "######", "######", "######", ".####.", "..##.."];

/** The right wing, "+" being its edge. */
const WINGS = [
  {
    top: -8,
    rows: ["....++", "..++##", "++####", "#####.", "###.#.", "##...."],
    shown: [1, 0, 0, 0, 0, 0, 1],
  },
  {
    top: -4,
    rows: ["..+++.", "++###+", "######", "###.##", "#.#..#"],
    shown: [0, 1, 0, 0, 0, 1, 0],
  },
  {
    top: -4,
    rows: ["++....", "##++..", "####+.", "#####+", "##.###", "#...##", ".....#"],
    shown: [0, 0, 1, 1, 1, 0, 0],
  },
];

/**
 * At each of the seven steps exactly one pose has a 1, in the order first, second, third three
 * times, second, first. A changed list must keep that and its length, or wings would vanish or
 * double. The first value is also the fixed opacity, so the first pose is the one seen without
 * animation. The top row of a pose is its key and must differ from the others.
 */
export const PixelBatLayer = () => (
  <Placed at={[-25, 25]} scale={0.8}>
    <g>
      <Shift
        by={[
          [0, 0],
          [0, -3],
          [0, 0],
          [0, 2],
          [0, 0],
        ]}
        seconds={1.5}
      />
      {WINGS.map(({ top, rows, shown }) => (
        <g key={rows[0]} opacity={shown[0]}>
          <Loop of="opacity" values={shown} seconds={0.4} />
          <Mirrored about={0}>
            <path d={pixels(rows, "#", 6, top)} fill={DARK} />
            <path d={pixels(rows, "+", 6, top)} fill="#54556b" />
          </Mirrored>
        </g>
      ))}
      <path d={pixels(BODY, "#", -6, -6)} fill={DARK} {...line(0.3, DARK)} />
      <path d="M-4 0h2v2h-2zM2 0h2v2h-2z" fill="white" />
      <path d="M-3 1h1v1h-1zM2 1h1v1h-1z" fill={DARK} />
    </g>
    <circle cx={-14} cy={14} r={0.5} fill="#a78bfa" opacity={0}>
      <Pulse of="opacity" between={[0, 1]} seconds={2} from={0.5} />
      <Pulse of="r" between={[0.5, 1.5]} seconds={2} from={0.5} />
    </circle>
    <circle cx={13} cy={15} r={0.5} fill="#c4b5fd" opacity={0}>
      <Pulse of="opacity" between={[0, 1]} seconds={2.5} from={1} />
      <Pulse of="r" between={[0.5, 1.5]} seconds={2.5} from={1} />
    </circle>
  </Placed>
);
