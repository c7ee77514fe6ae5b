/*
 * Draws fourteen twinkling stars and two streaks that fly past. One row of numbers describes a
 * star, and the map turns it into a glowing glyph with four small dots around it. The start time
 * in the row is handed to the star's fade and turn alike, so they stay in step, while the rows
 * start at different moments. The streaks come from a second table whose leftover fields become
 * animated line ends.
 */
import { Glow, usePaint } from "../kit/definitions";
import { soft } from "../kit/lines";
import { Loop, Pulse, Turn } from "../kit/motion";
import { Glyph } from "../kit/signs";

/**
 * Also serves as the React key of the first streak, so two streaks must not share a colour.
 */
const YELLOW = "#fde047";
const WHITE = "#ffffff";

/** x, y, size, colour, and when it begins. */
const STARS = [
  [10, 10, 3, YELLOW, 0],
  [25, 8, 2, WHITE, 0.5],
  [85, 12, 2.5, YELLOW, 1],
  [95, 20, 2, WHITE, 1.5],
  [15, 35, 2, YELLOW, 0.3],
  [90, 40, 3, WHITE, 0.8],
  [8, 60, 2.5, YELLOW, 1.2],
  [92, 65, 2, WHITE, 0.6],
  [12, 85, 2, YELLOW, 1.4],
  [88, 90, 2.5, WHITE, 0.9],
  [20, 105, 3, YELLOW, 0.2],
  [80, 110, 2, WHITE, 1.1],
  [35, 105, 1.5, YELLOW, 0.4],
  [65, 110, 1.5, WHITE, 1.6],
] as const;

/** Both ends of each streak, and where they fly. */
const SHOOTING_STARS = [
  {
    color: YELLOW,
    width: 2,
    x1: [-10, 110],
    y1: [30, 80],
    x2: [20, 140],
    y2: [50, 100],
    seconds: 3,
    from: 0,
  },
  {
    color: WHITE,
    width: 1.5,
    x1: [110, -10],
    y1: [60, 90],
    x2: [80, -40],
    y2: [75, 105],
    seconds: 4,
    from: 1.5,
  },
];

/**
 * The dots sit 1.5 sizes right, below, left and above the star, each starting 0.1 s after the one
 * before. For the star at 10, 10 with size 3 they lie at 14.5 10, 10 14.5, 5.5 10 and 10 5.5. In
 * the streaks, whatever is left in ends is animated as an attribute of that name, so a new field
 * that is no line end must be taken out by name first.
 */
export function SparkleStarsLayer() {
  // The name given to paint has to match the one on Glow.
  const paint = usePaint();
  return (
    <g opacity={0.9}>
      <Glow name="starGlow" blur={1} />
      {STARS.map(([x, y, size, color, from]) => (
        <g key={`${x} ${y}`} fill={color}>
          <g filter={paint("starGlow")} opacity={0.7}>
            <Pulse of="opacity" between={[0.3, 1]} seconds={2} from={from} />
            <Turn degrees={[0, 360]} about={[x, y]} seconds={4} from={from} />
            <Glyph sign="★" at={[x, y]} size={size} />
          </g>
          {[0, 1, 2, 3].map((dot) => (
            <circle
              key={dot}
              cx={x + [1.5, 0, -1.5, 0][dot]! * size}
              cy={y + [0, 1.5, 0, -1.5][dot]! * size}
              r={0.5}
              opacity={0.5}
            >
              <Pulse of="opacity" between={[0, 1]} seconds={2} from={from + dot * 0.1} />
            </circle>
          ))}
        </g>
      ))}
      <g opacity={0.7}>
        {SHOOTING_STARS.map(({ color, width, seconds, from, ...ends }) => (
          <line key={color} {...soft(width, color)} opacity={0}>
            {Object.entries(ends).map(([end, values]) => (
              <Loop key={end} of={end} values={values} seconds={seconds} from={from} />
            ))}
            <Pulse of="opacity" between={[0, 1]} seconds={seconds} from={from} />
          </line>
        ))}
      </g>
    </g>
  );
}
