/*
 * Draws three pairs of glasses over the eyes, from a plain wire frame to shades with a glowing
 * rainbow. Plain shapes are enough for the first two; the third defines its own gradient and glow
 * and refers to them by name through `paint`, so the names in both places must agree.
 */
import { Glow, Rainbow, usePaint } from "../kit/definitions";
import { BLACK, line, MAIN, open } from "../kit/lines";
import { Mirrored } from "../kit/signs";

/**
 * The lines start on the rims: 34 + 11 = 45 and 66 - 11 = 55 for the bridge, 23 and 77 for the
 * sides. Another radius moves all four.
 */
export const GlassesLayer = () => (
  <g {...open(MAIN)} opacity={0.8}>
    <circle cx={34} cy={38} r={11} />
    <circle cx={66} cy={38} r={11} />
    <path d="M45 38H55M23 38L15 40M77 38L85 40" />
  </g>
);

/** Shades of coarse pixels. */
export const SunglassesLayer = () => (
  <g>
    <Mirrored>
      <path d="M25 33H45V43H43V45H25V43H23V35H25Z" fill={BLACK} />
      <path d="M25 34H45" stroke="#1a1a1a" strokeWidth={2} />
    </Mirrored>
    <rect x={45} y={37} width={10} height={4} fill={BLACK} />
    <path
      d="M27 38h2v2h-2zm4 0h2v2h-2zm4 0h2v2h-2zM59 38h2v2h-2zm4 0h2v2h-2zm4 0h2v2h-2z"
      fill="white"
      opacity={0.9}
    />
    <path d="M29 40h2v2h-2zm4 0h2v2h-2zM61 40h2v2h-2zm4 0h2v2h-2z" fill="white" opacity={0.7} />
  </g>
);

/**
 * Each lens is a dark frame with a glowing plate set 2 units inside it. For x=28 the frame runs
 * from 28 to 46 and the plate from 30 to 44; the bridge fills 46 to 54, where the second frame
 * starts.
 */
export function SudokuLegendSunglassesLayer() {
  const paint = usePaint();
  return (
    <g>
      <Rainbow
        name="sudokuLegendGlassesGradient"
        starts={["red", "green", "violet"]}
        to="right"
        seconds={2.5}
      />
      <Glow name="sudokuLegendGlassesGlow" blur={1.4} />
      <path d="M28 37.5L25 36.5M72 37.5L75 36.5" {...open(MAIN)} />
      <rect x={46} y={37} width={8} height={3} fill={BLACK} />
      {[28, 54].map((x) => (
        <g key={x}>
          <rect x={x} y={34} width={18} height={10} rx={3} fill="#0b1220" {...line(MAIN)} />
          <rect
            x={x + 2}
            y={36}
            width={14}
            height={6}
            rx={2}
            fill={paint("sudokuLegendGlassesGradient")}
            opacity={0.85}
            filter={paint("sudokuLegendGlassesGlow")}
          />
        </g>
      ))}
    </g>
  );
}
