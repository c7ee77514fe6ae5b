/*
 * Draws a palm from a trunk and a single leaf shape that is repeated for each row of a table. Both
 * are filled with gradients defined in the same group and found by name, so the names must agree.
 * The crown is placed at [153.6, 18], just above the trunk's end at y 19, and is painted after it.
 * The four circles come last and cover the point where the leaves meet.
 */
import { Placed } from "../kit/animals";
import { Gradient, usePaint } from "../kit/definitions";
import { FINE, line, soft } from "../kit/lines";

/** Which way each leaf points, those behind first; a negative side lies on the left. */
const LEAVES = [
  { side: 1, angle: -68 },
  { side: -1, angle: -36 },
  { side: 1, angle: -30 },
  { side: -1, angle: 32 },
  { side: 1, angle: 36 },
  { side: -1, angle: -2 },
  { side: 1, angle: 4 },
];

/** Stands to the right of the picture. */
export function PalmTreeLayer() {
  const paint = usePaint();
  // A leaf is drawn pointing right, and SVG applies the rightmost transform first, so it is turned
  // and then flipped. With side -1 and angle -36 it is raised by 36 degrees and then mirrored to
  // the left at the same height; in the other order it would point downwards. The angle is the key
  // as well, so each may occur only once.
  return (
    <g>
      <Gradient name="trunk-grad" to="down" stops={["#B8783A", "#8A542A"]} />
      <Gradient name="leaf-grad" to="diagonal" stops={["#4EDB78", "#1E9E4D"]} />
      <ellipse cx={151} cy={92} rx={19} ry={2.2} opacity={0.12} />
      <path
        d="M143.6 92Q148.4 88 149.4 78C151.6 56 156 40 150.6 19H156.4C163 40 159 60 157.2 78Q156.8 88 160 92Z"
        fill={paint("trunk-grad")}
        {...line(FINE, "#5E331A")}
      />
      <path
        d="M153.4 30Q156.6 32 159.4 30M154 39Q157.4 41 160.4 39M153.4 48Q157 50 160.2 48M152.2 57Q156 59 159.4 57M151 66Q154.8 68 158.4 66M150 75Q153.8 77 157.4 75M148.6 84Q153 86 157 84"
        {...soft(FINE)}
        opacity={0.25}
      />
      <Placed at={[153.6, 18]}>
        {LEAVES.map(({ side, angle }) => (
          <g key={angle} transform={`scale(${side} 1) rotate(${angle})`}>
            <path
              d="M0 1.4Q1 -3 8 -7.4Q26 -15 43 6Q38.4 3.4 36 6.4Q33.4 1 29.4 4Q27 -1.6 22 2.4Q19.4 -2.4 14.4 2Q11 -1.4 7 2.4Q3 3.6 0 1.4Z"
              fill={paint("leaf-grad")}
              {...line(FINE, "#0F6A33")}
            />
            <path d="M2 0Q20 -9.4 38.6 3" {...soft(FINE, "#0F6A33")} opacity={0.35} />
          </g>
        ))}
        <circle r={3.6} fill="#2A7D3D" />
        <circle cx={-3.6} cy={4} r={3.2} fill="#6B3A1E" />
        <circle cx={3.4} cy={4.6} r={3.2} fill="#5E331A" />
        <circle cx={-0.4} cy={6.4} r={3} fill="#6B3A1E" />
      </Placed>
    </g>
  );
}
