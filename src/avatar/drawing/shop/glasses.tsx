/*
 * Six pairs of glasses for the same face, centred on x 50. Lenses are drawn once and repeated, by
 * a map over their x values or by Mirrored. Two pairs are filled with a gradient, which the
 * component defines and then refers to by name through paint, so these two are functions with a
 * hook.
 */
import { Gradient, usePaint } from "../kit/definitions";
import { line, open, PART, soft } from "../kit/lines";
import { Pulse } from "../kit/motion";
import { Mirrored, starPath } from "../kit/signs";

/**
 * The light is 6 wide and slides from x 26 to 68, so it stops 3 short of the visor's edge at
 * either end.
 */
export function CyberVisorLayer() {
  const paint = usePaint();
  return (
    <g>
      <Gradient name="w3-cyber" to="right" stops={["#06b6d4", "#8b5cf6"]} />
      <path d="M23 32L18 30M77 32L82 30" {...soft(2.4, "#0e7490")} />
      <rect
        x={23}
        y={26}
        width={54}
        height={12}
        rx={6}
        fill={paint("w3-cyber")}
        opacity={0.9}
        {...line(PART, "#0e7490")}
      />
      <rect x={26} y={29} width={6} height={6} rx={2} fill="#e0f2fe" opacity={0.85}>
        <Pulse of="x" between={[26, 68]} seconds={2.2} />
      </rect>
    </g>
  );
}

/**
 * Each inner list holds the colours that one stop runs through in 4 s. It ends on the colour it
 * began with, so the loop closes without a jump. The lenses span 26 to 46 and 54 to 74, and the
 * bridge fills the gap.
 */
export function RainbowShadesLayer() {
  const paint = usePaint();
  return (
    <g>
      <Gradient
        name="w3-rainbow"
        to="right"
        seconds={4}
        stops={[
          ["#ef4444", "#8b5cf6", "#22c55e", "#ef4444"],
          ["#fbbf24", "#06b6d4", "#ec4899", "#fbbf24"],
          ["#22c55e", "#ef4444", "#8b5cf6", "#22c55e"],
        ]}
      />
      <path d="M46 31H54M26 31L19 30M74 31L81 30" {...soft(1.6, "#1f2937")} />
      {[26, 54].map((x) => (
        <g key={x}>
          <rect
            x={x}
            y={27}
            width={20}
            height={11}
            rx={4}
            fill={paint("w3-rainbow")}
            {...line(1.6, "#1f2937")}
          />
          <path d={`M${x + 12.5} 29.6H${x + 16}`} {...soft(1.4, "white")} opacity={0.7} />
        </g>
      ))}
    </g>
  );
}

/**
 * Straight level and upright lines make the stair-shaped edge, in steps of 3 across and 4 down.
 */
export const PixelShadesLayer = () => (
  <g>
    <path d="M24 27H76V31H73V35H70V39H59V35H56V31H44V35H41V39H30V35H27V31H24Z" fill="#0a0a0a" />
    <path d="M35 31h5v3h-5zM64 31h5v3h-5z" fill="#3b82f6" opacity={0.7} />
  </g>
);

/**
 * The two glints fade in opposite directions and at different speeds, so they don't flash
 * together.
 */
export const StarShadesLayer = () => (
  <g>
    <path d="M44 31H56" {...soft(2, "#b45309")} />
    {[35, 65].map((x) => (
      <path key={x} d={starPath([x, 33], 9, 5, 0.56)} fill="#fbbf24" {...line(PART, "#b45309")} />
    ))}
    <g fill="white">
      <circle cx={32} cy={31} r={1.2}>
        <Pulse of="opacity" between={[1, 0.2]} seconds={1.1} />
      </circle>
      <circle cx={69} cy={36} r={1.1}>
        <Pulse of="opacity" between={[0.2, 1]} seconds={1.4} />
      </circle>
    </g>
  </g>
);

/**
 * The opacity is set on the whole path, so the pink rim turns translucent along with the lens.
 */
export const HeartGlassesLayer = () => (
  <g>
    <path d="M44.6 35Q50 32.4 55.4 35" {...soft(2, "#db2777")} />
    <Mirrored>
      <path
        d="M34 49C27 44.6 22.4 40 22.4 34.4C22.4 30.4 25.2 28 28.4 28C31 28 33 29.4 34 31.8C35 29.4 37 28 39.6 28C42.8 28 45.6 30.4 45.6 34.4C45.6 40 41 44.6 34 49Z"
        fill="#f472b6"
        opacity={0.45}
        {...line(2, "#db2777")}
      />
    </Mirrored>
  </g>
);

const GOLD = "#d4a017";

/**
 * Here fillOpacity thins the glass and leaves the rim solid. Bridge and arms end on the rims: 34
 * plus 11 is 45, and 34 less 11 is 23.
 */
export const RoundGoldGlassesLayer = () => (
  <g>
    <path d="M45 37Q50 33.4 55 37M23 37L16 38.6M77 37L84 38.6" {...soft(1.6, GOLD)} />
    <g {...open(1.6, GOLD)}>
      <circle cx={34} cy={38} r={11} fill="white" fillOpacity={0.08} />
      <circle cx={66} cy={38} r={11} fill="white" fillOpacity={0.08} />
    </g>
  </g>
);
