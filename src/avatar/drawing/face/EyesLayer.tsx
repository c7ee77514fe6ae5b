/*
 * Draws the eyes for one mood and, as a layer of its own, the eyebrows. The mood's name picks a
 * function from a table, which receives the colours and puts the eyes together from a few helpers.
 * Round eyes and strokes are described for the left side and doubled by `Mirrored`, while drops
 * stand outside it with a place and pace of their own. A blink is decided before the table is
 * consulted and replaces whatever the mood would draw.
 */
import type { ReactNode } from "react";
import type { EyeShape } from "../../catalogue";
import { BLACK, line, MAIN, PART, type Point, soft } from "../kit/lines";
import { Loop, Pulse } from "../kit/motion";
import { Mirrored } from "../kit/signs";

interface EyeColors {
  eyeColor: string;
  skinTone: string;
}

/** A circle by the place of the left one; the right one lies opposite. */
type Spot = readonly [x: number, y: number, radius: number];

const spot = ([cx, cy, r]: Spot, fill: string) => <circle cx={cx} cy={cy} r={r} fill={fill} />;

/** Two open eyes. All measures are those of the left one. */
const OpenEyes = ({
  white,
  height = white,
  y = 38,
  iris,
  pupil,
  glint,
  eyeColor,
}: {
  white: number;
  /**
   * Without it the eye is a circle; a smaller value narrows it, as 7 against a `white` of 10 does
   * for the angry look.
   */
  height?: number;
  /**
   * Moves only the white. Iris, pupil and glint carry their own y and must be moved along by hand,
   * as the angry and tired eyes do with 40 and 41.
   */
  y?: number;
  iris: Spot;
  pupil: Spot;
  glint?: Spot;
  eyeColor: string;
}) => (
  <Mirrored>
    <ellipse cx={34} cy={y} rx={white} ry={height} fill="white" {...line(MAIN)} />
    {spot(iris, eyeColor)}
    {spot(pupil, BLACK)}
    {glint && spot(glint, "white")}
  </Mirrored>
);

const Strokes = ({ d, width = MAIN, opacity }: { d: string; width?: number; opacity?: number }) => (
  <Mirrored>
    <path d={d} {...soft(width)} opacity={opacity} />
  </Mirrored>
);

const LASHES = "M26 32L24 28M42 32L44 28";

/** A tear or a drop of sweat that falls and comes back. */
const Drop = ({
  at: [x, y],
  seconds,
  opacity,
  children,
}: {
  at: Point;
  seconds: number;
  opacity: number;
  /**
   * Further loops for the same ellipse. Shapes wouldn't appear here, since an ellipse doesn't
   * render child shapes.
   */
  children?: ReactNode;
}) => (
  <ellipse cx={x} cy={y} rx={3} ry={5} fill="#87CEEB" opacity={opacity}>
    <Pulse of="cy" between={[y, y + 6]} seconds={seconds} />
    {children}
  </ellipse>
);

/**
 * Functions, because the colours change from avatar to avatar. The full `Record` makes a new eye
 * shape without a drawing a type error.
 */
const SHAPES: Record<EyeShape, (colors: EyeColors) => ReactNode> = {
  normal: ({ eyeColor }) => (
    <>
      <OpenEyes white={10} iris={[35, 39, 7]} pupil={[36, 38, 4]} glint={[33, 35, 2.5]} eyeColor={eyeColor} />
      <Strokes d={LASHES} />
    </>
  ),
  happy: () => <Strokes d="M26 38Q34 42 42 38" width={3} />,
  sparkle: ({ eyeColor }) => (
    <>
      <OpenEyes white={11} iris={[35, 39, 8]} pupil={[36, 38, 5]} glint={[33, 34, 3]} eyeColor={eyeColor} />
      <Mirrored>{spot([39, 42, 1.5], "white")}</Mirrored>
      <Strokes d={LASHES} />
    </>
  ),
  cute: ({ eyeColor }) => (
    <>
      <OpenEyes white={12} iris={[35, 39, 9]} pupil={[36, 38, 6]} glint={[33, 34, 3.5]} eyeColor={eyeColor} />
      <Strokes d="M24 30L21 25M28 28L26 23M44 30L47 25" />
    </>
  ),
  // The tears aren't mirrored: 28 and 72 lie opposite each other about x = 50, but the right one
  // starts 2 lower and has 1.8 seconds instead of 1.5, so they don't fall in step. Their fading
  // begins and ends at 0.8, the drop's own opacity, which avoids a jump when it repeats.
  sad: ({ eyeColor }) => (
    <>
      <OpenEyes white={10} iris={[35, 40, 7]} pupil={[36, 40, 4]} glint={[33, 37, 2.5]} eyeColor={eyeColor} />
      <Strokes d="M26 30Q34 26 42 32" width={2.5} />
      {(
        [
          [28, 52, 1.5],
          [72, 54, 1.8],
        ] as const
      ).map(([x, y, seconds]) => (
        <Drop key={x} at={[x, y]} seconds={seconds} opacity={0.8}>
          <Loop of="opacity" values={[0.8, 0.4, 0.8]} seconds={seconds} />
        </Drop>
      ))}
    </>
  ),
  // The red marks stand outside `Mirrored` and so appear on one side only.
  angry: ({ eyeColor }) => (
    <>
      <OpenEyes
        white={10}
        height={7}
        y={40}
        iris={[35, 40, 5]}
        pupil={[36, 40, 3]}
        glint={[33, 38, 2]}
        eyeColor={eyeColor}
      />
      <Strokes d="M24 28L44 34" width={3} />
      <path d="M78 18L82 14M84 20L88 16" {...soft(MAIN, "#c41e3a")} />
    </>
  ),
  calm: () => (
    <>
      <Strokes d="M24 38Q34 42 44 38" width={3} />
      <Strokes d="M26 42Q34 45 42 42" width={PART} opacity={0.3} />
    </>
  ),
  // The lid must come after the eye to cover it: the white reaches up to 40 - 6 = 34, and the
  // lid's fill lies over it between about 34.5 and 36. Its `fill` follows the spread, because the
  // later attribute wins.
  tired: ({ eyeColor, skinTone }) => (
    <>
      <OpenEyes white={10} height={6} y={40} iris={[35, 41, 4]} pupil={[35, 41, 2]} eyeColor={eyeColor} />
      <Mirrored>
        <path d="M24 36Q34 33 44 36" {...soft(3)} fill={skinTone || "#ffd7ba"} />
        <ellipse cx={34} cy={48} rx={8} ry={3} fill="#9370DB" opacity={0.2} />
      </Mirrored>
    </>
  ),
  anxious: ({ eyeColor }) => (
    <>
      <OpenEyes white={11} iris={[35, 39, 6]} pupil={[35, 39, 3]} glint={[33, 36, 2]} eyeColor={eyeColor} />
      <Strokes d="M24 28Q34 24 44 30" width={2.5} />
      <Drop at={[78, 28]} seconds={2} opacity={0.7} />
    </>
  ),
};

export function EyesLayer({
  type,
  eyeColor,
  skinTone = "#ffd7ba",
  isBlinking,
}: {
  type: string;
  eyeColor: string;
  skinTone?: string;
  isBlinking: boolean;
}) {
  if (isBlinking) return <Strokes d="M26 38Q34 40 42 38" />;
  // Unknown names get the normal eyes. The own-property check also catches inherited names such as
  // "constructor", which would otherwise be called as a drawing.
  const draw = SHAPES[Object.hasOwn(SHAPES, type) ? (type as EyeShape) : "normal"];
  return <g>{draw({ eyeColor, skinTone })}</g>;
}

/**
 * Only these two moods go without brows, so an unknown name keeps them, in line with the normal
 * eyes it gets. The bars name no fill and take the one set around them.
 */
export const EyebrowsLayer = ({ type }: { type: string }) =>
  type === "happy" || type === "cute" ? null : (
    <g>
      <rect x={28} y={25} width={12} height={3} rx={1.5} />
      <rect x={60} y={25} width={12} height={3} rx={1.5} />
    </g>
  );
