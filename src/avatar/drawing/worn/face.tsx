/*
 * Draws cat eyes and a beard. The eyes are described for one side only and Mirrored supplies the
 * other; during a blink a single curved line replaces the whole open eye, lashes included.
 */
import type { ItemProps } from "../itemDrawing";
import { BLACK, line, MAIN, PART, soft } from "../kit/lines";
import { Mirrored } from "../kit/signs";

/** Take the place of the eyes. */
export const CatEyesLayer = ({
  eyeColor,
  isBlinking = false,
}: Pick<ItemProps, "eyeColor"> & Partial<Pick<ItemProps, "isBlinking">>) => (
  <Mirrored>
    {isBlinking ? (
      <path d="M26 38Q34 40 42 38" {...soft(MAIN)} />
    ) : (
      <>
        <ellipse cx={34} cy={38} rx={11} ry={9} fill="white" {...line(MAIN)} />
        <ellipse cx={35} cy={38} rx={8} ry={7} fill={eyeColor} />
        <ellipse cx={35} cy={38} rx={2} ry={6} fill={BLACK} />
        <circle cx={32} cy={35} r={2.5} fill="white" />
        <circle cx={37.5} cy={41} r={1} fill="white" opacity={0.6} />
        <path d="M24 35L20.5 31M44.2 35.2L50 32" {...soft(PART)} />
      </>
    )}
  </Mirrored>
);

/**
 * Opacity is set on the parts and not on the group, so that overlaps get darker: where the
 * moustache lies on the beard, the two cover 1 - 0.6 * 0.6 = 0.64 of what is behind. As they share
 * one colour, a common opacity would merge them into an even patch.
 */
export const BeardLayer = () => (
  <g>
    <ellipse cx={50} cy={60} rx={10} ry={6} opacity={0.1} />
    <path
      d="M50 50.7A4 3.6 0 0 1 56.1 51.9A4 3.6 0 0 1 60.3 55A4 3.6 0 0 1 61.2 59A4 3.6 0 0 1 58.5 62.8A4 3.6 0 0 1 53.2 65A4 3.6 0 0 1 46.8 65A4 3.6 0 0 1 41.5 62.8A4 3.6 0 0 1 38.8 59A4 3.6 0 0 1 39.7 55A4 3.6 0 0 1 43.9 51.9A4 3.6 0 0 1 50 50.7Z"
      fill="#2d3748"
      opacity={0.4}
    />
    <path d="M42 54Q50 60 58 54Q50 56.6 42 54Z" fill="#2d3748" opacity={0.4} />
    <path
      d="M44.5 60L45.3 62.4M48.2 60.8L48.5 63.4M51.8 60.8L51.5 63.4M55.5 60L54.7 62.4"
      {...soft(0.6, "#2d3748")}
      opacity={0.4}
    />
  </g>
);
