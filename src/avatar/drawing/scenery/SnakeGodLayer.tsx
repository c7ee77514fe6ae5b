/*
 * Draws a snake along y 0 with its head at the right, and shifts the whole group from x 140 to
 * -40, so the tail leads. The body is one wave stroked twice, 5.4 wide in dark and 4 in light,
 * which leaves a rim of 0.7 on either side. Both strokes swing at the same pace; if one differed,
 * the rim would come apart.
 */
import { FINE, line, soft } from "../kit/lines";
import { Pulse, Shift } from "../kit/motion";

/** Bows of 6 from `from` on, in turn above and below the ground. */
function wave(from: number, bows: number, height: number): string {
  // A quadratic curve reaches only half the height of its control point, so a height of 2 lifts
  // the line by 1.
  const bow = (_: unknown, i: number) =>
    `Q${from + i * 6 + 3} ${i % 2 === 0 ? -height : height} ${from + i * 6 + 6} 0`;
  // wave(0, 5, 2) begins "M0 0Q3 -2 6 0Q9 2 12 0" and ends at x 30, beneath the head. A negative
  // height gives the same commands with the bows swapped, and SVG can blend two paths only when
  // their commands match.
  return `M${from} 0${Array.from({ length: bows }, bow).join("")}`;
}

/** Glides backwards under the figure of those who have become one with the snake. */
export const SnakeGodLayer = () => (
  <g>
    <Shift
      by={[
        [140, 115],
        [-40, 115],
      ]}
      seconds={20}
    />
    <path d={wave(0, 5, 2)} {...soft(5.4, "#065f46")}>
      <Pulse of="d" between={[wave(0, 5, 2), wave(0, 5, -2)]} seconds={1.5} />
    </path>
    <path d={wave(0, 5, 2)} {...soft(4, "#10b981")}>
      <Pulse of="d" between={[wave(0, 5, 2), wave(0, 5, -2)]} seconds={1.5} />
    </path>
    <path d={wave(3, 4, 1.5)} {...soft(1.4, "#047857")} opacity={0.7}>
      <Pulse of="d" between={[wave(3, 4, 1.5), wave(3, 4, -1.5)]} seconds={1.5} />
    </path>
    <g fill="#fbbf24" opacity={0.6}>
      {[6, 12, 18, 24].map((x) => (
        <circle key={x} cx={x} r={0.9} />
      ))}
    </g>
    <path d="M34 0H37.4M37.4 0L39 -1.2M37.4 0L39 1.2" {...soft(0.7, "#ef4444")}>
      <Pulse of="opacity" between={[0, 1]} seconds={2} />
    </path>
    <path
      d="M28.4 -3.4Q33 -3.2 35 -0.8Q35.6 0 35 0.8Q33 3.2 28.4 3.4Q27 0 28.4 -3.4Z"
      fill="#10b981"
      {...line(FINE, "#065f46")}
    />
    {[-1.6, 1.6].map((y) => (
      <g key={y}>
        <circle cx={31} cy={y} r={0.9} fill="#fde047" />
        <circle cx={31.3} cy={y} r={0.45} />
      </g>
    ))}
  </g>
);
