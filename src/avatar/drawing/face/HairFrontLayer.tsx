/*
 * Draws the hair over the forehead and on top of the head. The style's name picks a function,
 * which usually lays a closed dome first and then buns, curls or strands over it; since SVG paints
 * in order, moving a dome to the end would hide them. Fill and outline are inherited from the
 * group that `HairFrontLayer` puts around the result. The colour is passed as well, for styles
 * that draw open lines in the hair's own colour, where the inherited stroke would give the
 * outline's colour instead.
 */
import type { ReactNode } from "react";
import type { HairStyle } from "../../catalogue";
import { BLACK, FINE, line, MAIN, open, PART } from "../kit/lines";
import { Mirrored } from "../kit/signs";
import {
  BUZZ_DOME,
  FULL_DOME,
  LOW_DOME,
  MESSY_DOME,
  PIXIE_DOME,
  SIDE_PART_DOME,
  SLICKED_DOME,
} from "./hairShapes";

type Circle = readonly [x: number, y: number, radius: number];

/**
 * Later circles cover earlier ones, so the order of the list decides which outlines stay visible.
 * In "curly-wild" the first curl reaches from x = 18 to 32 and the second begins at 27, which
 * leaves no gap between them. The inner group only thins the inherited outline; the fill still
 * comes from further out. `x` is the key, so two curls of one list may share a height but not an
 * `x`.
 */
const Curls = ({ circles }: { circles: readonly Circle[] }) => (
  <g strokeWidth={PART}>
    {circles.map(([x, y, r]) => (
      <circle key={x} cx={x} cy={y} r={r} />
    ))}
  </g>
);

/**
 * Placed by its top left corner, while the tails are placed by their centre: with a width of 10, x
 * = 45 centres it on the high ponytail at 50, and x = 80 on the side one at 85. It has to follow
 * the tail to lie over it, and it switches off the outline it would inherit.
 */
const Tie = ({ x, y }: { x: number; y: number }) => (
  <rect x={x} y={y} width={10} height={4} rx={2} fill={BLACK} stroke="none" />
);

/** Combed lines: part of the hair, barely darker than it. */
const Strands = ({ d, width = FINE, opacity = 0.3 }: { d: string; width?: number; opacity?: number }) => (
  <path d={d} {...open(width)} opacity={opacity} />
);

/** Each style's shapes; colour and outline come from the group around them. */
const STYLES: Record<HairStyle, (color: string) => ReactNode> = {
  "long-wavy": () => (
    <>
      <path d={FULL_DOME} />
      <path
        d="M25 28Q28 24 30 28M35 28Q38 24 40 28M45 28Q48 22 50 28M55 28Q58 24 60 28M65 28Q68 24 70 28"
        strokeWidth={PART}
      />
    </>
  ),
  "long-straight": () => (
    <>
      <path d={FULL_DOME} />
      <Strands d="M50 5V25" width={PART} />
    </>
  ),
  "side-braid": () => <path d={FULL_DOME} />,
  "double-braid": () => <path d={FULL_DOME} />,
  "top-bun": () => (
    <>
      <path d={LOW_DOME} />
      <ellipse cx={50} cy={8} rx={12} ry={10} />
      <ellipse cx={50} cy={5} rx={8} ry={6} strokeWidth={PART} />
    </>
  ),
  "double-bun": () => (
    <>
      <path d={FULL_DOME} />
      <Mirrored>
        <circle cx={25} cy={15} r={10} />
        <circle cx={25} cy={13} r={6} strokeWidth={PART} />
      </Mirrored>
    </>
  ),
  "ponytail-high": () => (
    <>
      <path d={FULL_DOME} />
      <ellipse cx={50} cy={15} rx={10} ry={20} />
      <Tie x={45} y={10} />
    </>
  ),
  "ponytail-side": () => (
    <>
      <path d={FULL_DOME} />
      <ellipse cx={85} cy={30} rx={8} ry={18} />
      <Tie x={80} y={25} />
    </>
  ),
  "bob-wavy": () => (
    <>
      <path d={FULL_DOME} />
      <Mirrored>
        <ellipse cx={22} cy={40} rx={8} ry={14} />
        <path d="M18 45Q20 50 18 52" strokeWidth={PART} />
      </Mirrored>
    </>
  ),
  "bob-straight": () => (
    <>
      <path d={FULL_DOME} />
      <Mirrored>
        <rect x={16} y={28} width={12} height={16} rx={2} />
      </Mirrored>
    </>
  ),
  "short-bob": () => (
    <>
      <path d={FULL_DOME} />
      <Mirrored>
        <rect x={16} y={28} width={10} height={12} rx={3} />
      </Mirrored>
      <g strokeWidth={FINE}>
        {(
          [
            [28, 30, 4, 6],
            [36, 28, 4, 7],
            [44, 27, 4, 8],
            [50, 27, 5, 8],
            [56, 27, 4, 8],
            [64, 28, 4, 7],
            [72, 30, 4, 6],
          ] as const
        ).map(([cx, cy, rx, ry]) => (
          <ellipse key={cx} cx={cx} cy={cy} rx={rx} ry={ry} />
        ))}
      </g>
    </>
  ),
  "pixie-bangs": () => (
    <>
      <path d={PIXIE_DOME} />
      <path d="M25 28Q30 20 35 22Q40 17 45 20Q50 15 55 20" strokeWidth={PART} />
    </>
  ),
  "messy-bun": (color) => (
    <>
      <path d={LOW_DOME} />
      <circle cx={50} cy={8} r={11} />
      <Curls
        circles={[
          [48, 5, 7],
          [55, 6, 5],
        ]}
      />
      <path d="M42 10Q40 15 42 18M58 10Q60 15 58 18" {...open(MAIN, color)} />
    </>
  ),
  "half-up": () => (
    <>
      <path d={LOW_DOME} />
      <circle cx={50} cy={8} r={7} />
    </>
  ),
  "curly-wild": () => (
    <>
      <path d={FULL_DOME} />
      <Curls
        circles={[
          [25, 10, 7],
          [35, 6, 8],
          [45, 4, 7],
          [50, 3, 8],
          [55, 4, 7],
          [65, 6, 8],
          [75, 10, 7],
        ]}
      />
    </>
  ),
  "short-spiky": (color) => (
    <>
      <path d={FULL_DOME} />
      <path
        d="M28 8L26 2M35 6V1M42 5L43 0M50 5V-1M58 5L57 0M65 6V1M72 8L74 2"
        {...open(3, color)}
        strokeLinecap="round"
      />
    </>
  ),
  "buzz-cut": () => (
    <>
      <path d={BUZZ_DOME} />
      <Strands d="M25 15V25M35 12V25M45 10V25M55 10V25M65 12V25M75 15V25" width={0.5} />
    </>
  ),
  "side-part": () => (
    <>
      <path d={SIDE_PART_DOME} />
      <Strands d="M40 5L38 28" width={PART} opacity={0.4} />
      <Strands d="M40 10Q55 8 70 12" />
    </>
  ),
  "messy-short": () => (
    <>
      <path d={MESSY_DOME} />
      <path
        d="M30 8Q28 5 30 3M42 6Q40 3 42 1M50 5Q50 2 52 1M58 6Q60 3 58 1M70 8Q72 5 70 3"
        strokeWidth={PART}
      />
    </>
  ),
  "slicked-back": () => (
    <>
      <path d={SLICKED_DOME} />
      <Strands d="M25 10Q30 15 35 25M35 8Q40 15 45 28M50 6Q50 15 50 30M65 8Q60 15 55 28M75 10Q70 15 65 25" />
    </>
  ),
  "curly-short": () => (
    <>
      <path d={FULL_DOME} />
      <Curls
        circles={[
          [30, 10, 5],
          [40, 7, 6],
          [50, 6, 6],
          [60, 7, 6],
          [70, 10, 5],
        ]}
      />
    </>
  ),
  // Has no dome: two faint sides and a separate top make up the whole style. The opacity applies
  // to fill and outline alike, so the head shows through the sides. They meet the top exactly at
  // its corners, the left one at (35, 8) and its mirror image at (65, 8); a change to one of these
  // points needs the same change in the other shape.
  undercut: () => (
    <>
      <Mirrored>
        <path d="M18 28Q18 20 25 15Q30 10 35 8Q27 16 26 28Z" opacity={0.4} />
      </Mirrored>
      <path d="M35 8Q43 4 50 4Q57 4 65 8Q62 12 58 15Q50 10 42 15Q38 12 35 8Z" />
      <Strands d="M40 8Q50 6 60 10" />
    </>
  ),
  // The sides are only thin lines in the hair's colour. The crest consists of two closed pieces
  // that meet at y = 8: the lower one hangs down to 20 over the forehead, and the upper one,
  // painted later, rises to -2 and therefore needs some room above the zero line.
  mohawk: (color) => (
    <>
      <path d="M18 28Q18 20 25 15M82 28Q82 20 75 15" {...open(FINE, color)} opacity={0.3} />
      <path d="M43 8Q45 12 47 20Q50 15 53 20Q55 12 57 8Z" />
      <path d="M45 8L43 0L50 -2L57 0L55 8Z" />
    </>
  ),
  // No hair, just a shine on the skin, a little left of the middle. White and the missing stroke
  // override what the group would pass on, so the hair colour has no effect here.
  bald: () => <ellipse cx={45} cy={15} rx={8} ry={4} fill="white" stroke="none" opacity={0.3} />,
};

/** The hair over the forehead. */
export function HairFrontLayer({ style, color }: { style: string; color: string }) {
  // The check makes the cast hold and guarantees a function to call, even for inherited names such
  // as "constructor". An unknown style gets the front of "long-wavy" only, since the layer behind
  // the face draws nothing for it.
  const draw = STYLES[Object.hasOwn(STYLES, style) ? (style as HairStyle) : "long-wavy"];
  return (
    <g fill={color} {...line(MAIN)}>
      {draw(color)}
    </g>
  );
}
