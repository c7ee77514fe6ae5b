/*
 * Draws the hair that hangs beside the face, picked by the style's name from a table of ready
 * elements. Colour and outline are set once on the surrounding group and inherited, so a shape
 * names them only where it differs, and the elements need no props.
 */
import type { ReactNode } from "react";
import { BLACK, line, MAIN, PART } from "../kit/lines";
import { Mirrored } from "../kit/signs";

type Ellipse = readonly [cx: number, cy: number, rx: number, ry: number];

/**
 * The height serves as key, so no two links of a braid may share their `cy`.
 */
const Braid = ({ links }: { links: readonly Ellipse[] }) =>
  links.map(([cx, cy, rx, ry]) => <ellipse key={cy} cx={cx} cy={cy} rx={rx} ry={ry} />);

/**
 * Stands at the left, from x = 15 to 25. Inside `Mirrored` it frames both sides; "side-braid" uses
 * it bare, opposite the braid on the right.
 */
const Panel = ({ height, round }: { height: number; round: number }) => (
  <rect x={15} y={35} width={10} height={height} rx={round} />
);

const STYLES: Partial<Record<string, ReactNode>> = {
  "long-wavy": (
    <Mirrored>
      <path d="M18 35Q15 45 17 55Q16 60 18 65L28 65V35Z" />
    </Mirrored>
  ),
  "long-straight": (
    <Mirrored>
      <Panel height={30} round={3} />
    </Mirrored>
  ),
  "side-braid": (
    <>
      <Panel height={20} round={4} />
      <Braid
        links={[
          [82, 40, 6, 8],
          [84, 50, 5, 7],
          [82, 60, 4, 6],
        ]}
      />
      <path d="M80 38h4v2h-4zM82 48h4v2h-4z" fill={BLACK} stroke="none" />
    </>
  ),
  "double-braid": (
    <Mirrored>
      <Braid
        links={[
          [20, 42, 5, 7],
          [18, 52, 4, 6],
          [20, 62, 3, 5],
        ]}
      />
    </Mirrored>
  ),
  "half-up": (
    <Mirrored>
      <Panel height={25} round={4} />
    </Mirrored>
  ),
  "curly-wild": (
    <Mirrored>
      <g strokeWidth={PART}>
        <circle cx={15} cy={35} r={6} />
        <circle cx={12} cy={45} r={5} />
      </g>
    </Mirrored>
  ),
};

/** What long hair shows beside the face; most styles show nothing. */
export const HairBackLayer = ({ style, color }: { style: string; color: string }) =>
  Object.hasOwn(STYLES, style) ? (
    <g fill={color} {...line(MAIN)}>
      {STYLES[style]}
    </g>
  ) : null;
