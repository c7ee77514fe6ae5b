/*
 * Draws a seated fox at double size and lets Placed scale it by half. The shadow stands outside
 * the group that bobs, so it stays on the ground while the fox rises by 2. Inside that group the
 * tail and the head each turn about a pivot of their own, on top of the bobbing. Parts are painted
 * from back to front, tail, body, feet and head, and the ears come before the face so that it
 * covers their base.
 */
import { FUR_LINES, Placed } from "../kit/animals";
import { line, MAIN, PART, soft } from "../kit/lines";
import { Loop, Pulse, Shift, Turn } from "../kit/motion";

/**
 * Carries the line along with the fill, so spreading it gives a shape both; the tail, body, ears
 * and face use it. The feet, nose and eyes name no fill and take the one they inherit.
 */
const FUR = { fill: "#E2DEE8", ...line(MAIN, FUR_LINES.snowFox) };
/**
 * Used for strokes alone: the curve inside the tail and the two lines down the front of the body.
 */
const SHADE = "#C7C3D0";
/**
 * Fills the tail's tip, the chest and the muzzle. The tip's path shares the point [-27, -2] with
 * the tail and lies in the same turning group, so the two must be reshaped together.
 */
const LIGHT = "#F0E9EC";

/**
 * What remains after x, y and color goes to both pulses of a sparkle, so it grows from 1 to 2.4 in
 * step with its light: the first takes 2.5 seconds for each. The circles have an opacity of 0
 * themselves and show only through the animation. As x is the key, it must differ from row to row,
 * as 23 and 24 do.
 */
const SPARKLES = [
  { x: -30, y: -18, color: "#87CEEB", seconds: 2.5, from: 0 },
  { x: 23, y: -26, color: "#B0E0E6", seconds: 3, from: 1 },
  { x: 24, y: 16, color: "#E0FFFF", seconds: 2, from: 0.5 },
];

/** Sits behind the figure, at its right side. */
export const SnowFoxLayer = () => (
  <Placed at={[82, 90]} scale={0.5}>
    <ellipse cx={-4} cy={44} rx={26} ry={3.6} fill="rgba(0,0,0,0.15)" />
    <g>
      <Shift
        by={[
          [0, 0],
          [0, -2],
          [0, 0],
        ]}
        seconds={2}
      />
      <g>
        <Turn degrees={[-10, 10, -10]} about={[-8, 38]} seconds={3} />
        <path
          d="M-6 42C-22 47 -40 38 -41 20C-41.6 9 -35 1 -27 -2C-28 8 -22 12 -19 19C-16 26 -12 30 -6 31Z"
          {...FUR}
        />
        <path
          d="M-40 15C-39.6 7 -34 1 -27 -2C-28 5 -25.4 9 -22.6 13Q-27 11 -29.6 15.6Q-34 11.4 -40 15Z"
          fill={LIGHT}
        />
        <path d="M-33 27Q-28 37 -16 38" {...soft(PART, SHADE)} />
      </g>
      <ellipse cy={25} rx={14.5} ry={18} {...FUR}>
        <Pulse of="ry" between={[18, 17]} seconds={2} />
      </ellipse>
      <path d="M-9 12Q-8 26 0 30Q8 26 9 12Z" fill={LIGHT} />
      <path d="M-4.4 31V40M4.4 31V40" {...soft(PART, SHADE)} />
      <ellipse cx={-6} cy={42} rx={5.4} ry={3.4} />
      <ellipse cx={6} cy={42} rx={5.4} ry={3.4} />
      <g>
        <Turn degrees={[-2, 2, -2]} about={[0, 8]} seconds={4} />
        {[-1, 1].map((side) => (
          <g key={side} transform={`scale(${side} 1)`}>
            <path d="M4 -14Q8 -30 14.4 -35Q16 -36 16.6 -34Q19.4 -22 16.6 -9Z" {...FUR} />
            <path d="M8 -15Q10.6 -25 14 -29.4Q16 -21 14 -12Z" fill="#FFB6C1" opacity={0.7}>
              <Pulse of="opacity" between={[0.7, 0.9]} seconds={3} from={side > 0 ? 0.5 : 0} />
            </path>
          </g>
        ))}
        <path
          d="M0 -18C10 -18 16 -13 17 -5Q19 0 22.6 2.4Q19 4.4 16 4.4Q17 6.6 17.6 8Q10 12.4 0 12.4Q-10 12.4 -17.6 8Q-17 6.6 -16 4.4Q-19 4.4 -22.6 2.4Q-19 0 -17 -5C-16 -13 -10 -18 0 -18Z"
          {...FUR}
        />
        <path d="M0 -4Q4 -1 9 2Q11 7.4 6 9.4Q0 11.4 -6 9.4Q-11 7.4 -9 2Q-4 -1 0 -4Z" fill={LIGHT} />
        <path d="M-2.6 2H2.6Q2.6 4 0 5.4Q-2.6 4 -2.6 2Z" />
        <path d="M-3.4 7Q-1.6 8.6 0 6.6Q1.6 8.6 3.4 7" {...soft(1.2)} />
        {[-8, 8].map((x) => (
          <g key={x}>
            <ellipse cx={x} cy={-4} rx={2.2} ry={2}>
              <Loop of="ry" values={[2, 2, 0.3, 2, 2]} seconds={4} />
            </ellipse>
            <circle cx={x + 0.8} cy={-4.7} r={0.8} fill="white" opacity={0.8}>
              <Pulse of="opacity" between={[0.8, 1]} seconds={2} from={x > 0 ? 0.3 : 0} />
            </circle>
          </g>
        ))}
      </g>
    </g>
    {SPARKLES.map(({ x, y, color, ...pace }) => (
      <circle key={x} cx={x} cy={y} r={1} fill={color} opacity={0}>
        <Pulse of="opacity" between={[0, 1]} {...pace} />
        <Pulse of="r" between={[1, 2.4]} {...pace} />
      </circle>
    ))}
  </Placed>
);
