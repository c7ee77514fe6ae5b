/*
 * Picks a mouth by name from ready elements, which can be built once because none of them depends
 * on a prop.
 */
import type { ReactNode } from "react";
import type { MouthShape } from "../../catalogue";
import { line, MAIN, PART, soft } from "../kit/lines";

const SHAPES: Record<MouthShape, ReactNode> = {
  smile: <path d="M42 52Q50 56 58 52" {...soft(MAIN)} />,
  happy: <path d="M42 50Q50 58 58 50Q58 54 50 56Q42 54 42 50Z" {...line(PART)} />,
  cute: <circle cx={50} cy={52} r={2} />,
  playful: (
    <>
      <path d="M42 52Q46 54 50 52" {...soft(MAIN)} />
      <circle cx={56} cy={52} r={1.5} />
    </>
  ),
  sad: <path d="M42 55Q50 50 58 55" {...soft(MAIN)} />,
  angry: (
    <>
      <path d="M40 52H60" {...soft(2.5)} />
      <path d="M42 55V52M50 55V52M58 55V52" {...soft(PART)} />
    </>
  ),
  calm: <path d="M44 52Q50 54 56 52" {...soft(MAIN)} />,
  tired: <ellipse cx={50} cy={54} rx={6} ry={4} fill="#2d2d2d" {...line(PART)} />,
  anxious: <path d="M42 52Q46 55 50 52Q54 49 58 52" {...soft(MAIN)} />,
};

/**
 * Unknown and inherited names, such as "toString", give the smile. The surrounding group sets no
 * colour, so the dots of "cute" and "playful" take their fill from further out.
 */
export const MouthLayer = ({ type }: { type: string }) => (
  <g>{SHAPES[Object.hasOwn(SHAPES, type) ? (type as MouthShape) : "smile"]}</g>
);
