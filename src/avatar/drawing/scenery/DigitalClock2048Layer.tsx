/*
 * Draws a glowing clock whose digits are fixed text, with a ring of six points around it. The
 * frame, digits and points share one gradient, whose three stops run through the same four colours
 * from different starts. All movement lies in the drawing's own animations, without state or a
 * timer in React.
 */
import { Placed } from "../kit/animals";
import { cycleFrom, Glow, Gradient, usePaint } from "../kit/definitions";
import { line, PART } from "../kit/lines";
import { Pulse } from "../kit/motion";
import { Lettering } from "../kit/signs";

const COLORS = ["#FFD700", "#FF6B6B", "#9B59B6", "#3498DB"];
const FONT = "'Courier New', monospace";

/** Shows 20:48 at every hour. */
export function DigitalClock2048Layer() {
  const paint = usePaint();
  // This name must match the one on the Gradient below.
  const legendary = paint("legendaryGradient");
  return (
    <g opacity={0.9}>
      <Gradient
        name="legendaryGradient"
        to="diagonal"
        stops={[0, 1, 2].map((start) => cycleFrom(COLORS, start))}
        seconds={4}
      />
      <Glow name="clockGlow" blur={2} />
      <Placed at={[-12, 2]}>
        <rect
          width={38}
          height={18}
          rx={3}
          fill="#1a1a2e"
          filter={paint("clockGlow")}
          {...line(PART, legendary)}
        >
          <Pulse of="stroke-opacity" between={[0.7, 1]} seconds={1} />
        </rect>
        <g fill={legendary}>
          <Pulse of="opacity" between={[1, 0.6]} seconds={1} />
          <Lettering at={[10, 13]} size={11} font={FONT}>
            20
          </Lettering>
          <Lettering at={[28, 13]} size={11} font={FONT}>
            48
          </Lettering>
        </g>
        <g fill="#FFD700">
          <Pulse of="opacity" between={[1, 0.2]} seconds={0.5} />
          <circle cx={19} cy={7} r={1.2} />
          <circle cx={19} cy={11} r={1.2} />
        </g>
      </Placed>
      {[0, 1, 2, 3, 4, 5].map((place) => {
        // The points stand 60 degrees apart on an ellipse round [8, 11], close to the middle of
        // the face at [7, 11]. Place 1 has a cosine of 0.5 and a sine of about 0.87, so it lies
        // near [19, 20.5].
        const angle = (place * Math.PI) / 3;
        // Both pulses of a point take the same offset, from 0 to 1.5 in steps of 0.3, so that its
        // light and size change together.
        return (
          <circle
            key={place}
            cx={8 + 22 * Math.cos(angle)}
            cy={11 + 11 * Math.sin(angle)}
            r={1}
            fill={legendary}
            opacity={0.7}
          >
            <Pulse of="opacity" between={[0.3, 1]} seconds={2} from={place * 0.3} />
            <Pulse of="r" between={[1, 2]} seconds={2} from={place * 0.3} />
          </circle>
        );
      })}
    </g>
  );
}
