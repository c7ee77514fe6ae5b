/*
 * Draws hoodies that differ in colours and in the picture on the chest, all on the shared body.
 * The picture is passed as the body's children, so it lies over the torso but under the legs.
 * Where the torso has a gradient, the component defines it first and refers to it by the same
 * name. Pictures that reach the torso's border end with a second outline in the border's colour,
 * which hides their ends.
 */
import { HoodLine } from "../kit/clothes";
import { Gradient, usePaint } from "../kit/definitions";
import { FINE, line, soft } from "../kit/lines";
import { Grow, Pulse, Shift } from "../kit/motion";
import { Body, type OutfitProps, TorsoEdge } from "./Body";

/**
 * The pairs colour the left and right side apart. The torso needs its own fill and outline here,
 * as it would otherwise take the left value of each pair.
 */
export function SunsetHoodie(figure: OutfitProps) {
  const paint = usePaint();
  return (
    <g>
      <Gradient name="w2-sunset" to="down" stops={["#f97316", "#ec4899"]} />
      <Body
        {...figure}
        cloth={["#f97316", "#ec4899"]}
        outline={["#c2410c", "#be185d"]}
        torso={paint("w2-sunset")}
        torsoOutline="#9a3412"
        trousers="#3f3f46"
        shoes={["#f97316", "#ec4899"]}
      >
        <HoodLine depth={58} color="#9a3412" />
        <path d="M46 68L45 76M54 68L55 76" {...soft(1.2, "white")} />
        <circle cx={50} cy={78} r={4.5} fill="#fde047" {...line(FINE, "#f59e0b")} />
        <path d="M40 82H60" stroke="white" opacity={0.7} />
      </Body>
    </g>
  );
}

/**
 * The trunk comes before the tree, so that the tree's outline covers its upper edge.
 */
export const ForestHoodie = (figure: OutfitProps) => (
  <Body {...figure} cloth="#166534" outline="#14532d" trousers="#57534e" shoes="#78350f">
    <HoodLine depth={58} color="#14532d" />
    <rect x={48.7} y={85} width={2.6} height={2.5} fill="#92400e" />
    <path d="M50 72L55 79H53L56 85H44L47 79H45Z" fill="#4ade80" {...line(0.8, "#14532d")} />
  </Body>
);

/**
 * The moon is the space between two arcs over the same 10 units of height: the outer one, of
 * radius 5, bulges left to x 47, the flatter one, of radius 6.2, only to about 49.5. The stars are
 * keyed by x, so each needs an x of its own. Their periods of 2.4, 3 and 2 seconds bring the same
 * pattern back after 12 seconds.
 */
export const MidnightHoodie = (figure: OutfitProps) => (
  <Body {...figure} cloth="#1e293b" outline="#0f172a" trousers="#0f172a" shoes="#334155">
    <HoodLine depth={58} color="#0f172a" />
    <path d="M52 74A5 5 0 0 0 52 84A6.2 6.2 0 0 1 52 74Z" fill="#fde047" />
    {(
      [
        [42, 73, 0.9, 0.3, 1, 2.4],
        [59, 71, 0.7, 1, 0.3, 3],
        [40, 84, 0.7, 0.5, 1, 2],
      ] as const
    ).map(([x, y, radius, from, to, seconds]) => (
      <circle key={x} cx={x} cy={y} r={radius} fill="#e2e8f0">
        <Pulse of="opacity" between={[from, to]} seconds={seconds} />
      </circle>
    ))}
  </Body>
);

/**
 * The heart beats about (50, 77), close to its middle; at 1.06 its lower point moves from y 84 to
 * 84.42. The factors end on the first one, so the beat doesn't jump.
 */
export const HeartHoodie = (figure: OutfitProps) => (
  <Body {...figure} cloth="#ec4899" outline="#be185d" trousers="#4a044e" shoes="white">
    <HoodLine depth={58} color="#be185d" />
    <Grow factors={[1, 1.06, 1]} about={[50, 77]} seconds={1.6}>
      <path
        d="M50 84C45 80.5 42 77.6 42 74.4C42 72 43.8 70.5 46 70.5C47.8 70.5 49.2 71.5 50 73.2C50.8 71.5 52.2 70.5 54 70.5C56.2 70.5 58 72 58 74.4C58 77.6 55 80.5 50 84Z"
        fill="white"
        {...line(0.8, "#be185d")}
      />
    </Grow>
  </Body>
);

/**
 * The waves run from x 35 to 65 and drift 2 units in opposite directions, so their ends touch the
 * torso's edges at 33 and 67. `TorsoEdge` has to come after them to cover the round ends.
 */
export function OceanHoodie(figure: OutfitProps) {
  const paint = usePaint();
  return (
    <g>
      <Gradient name="w3-ocean" to="down" stops={["#0ea5e9", "#0c4a6e"]} />
      <Body
        {...figure}
        cloth="#0ea5e9"
        outline="#0369a1"
        torso={paint("w3-ocean")}
        torsoOutline="#0c4a6e"
        trousers="#0c4a6e"
        shoes="#f5f5f4"
      >
        <HoodLine depth={58} color="#0c4a6e" />
        <path d="M35 76Q38.75 72.5 42.5 76T50 76T57.5 76T65 76" {...soft(1.6, "#7dd3fc")}>
          <Shift
            by={[
              [0, 0],
              [-2, 0],
              [0, 0],
            ]}
            seconds={3.2}
          />
        </path>
        <path d="M35 82Q38.75 79.5 42.5 82T50 82T57.5 82T65 82" {...soft(1.2, "#bae6fd")} opacity={0.7}>
          <Shift
            by={[
              [0, 0],
              [2, 0],
              [0, 0],
            ]}
            seconds={4}
          />
        </path>
        <TorsoEdge outline="#0c4a6e" />
      </Body>
    </g>
  );
}

/**
 * The gradient runs up, so its first colour, the red, lies at the hem. Many cracks start right
 * there at y 89, under the outline drawn last. The orange cracks start dim and the yellow ones
 * bright, with different periods, so the glow seems to wander.
 */
export function LavaHoodie(figure: OutfitProps) {
  const paint = usePaint();
  return (
    <g>
      <Gradient name="w3-lava" to="up" stops={["#7f1d1d", "#1c1917"]} />
      <Body
        {...figure}
        cloth="#1c1917"
        outline="#7f1d1d"
        torso={paint("w3-lava")}
        torsoOutline="#450a0a"
        trousers="#1c1917"
        shoes="#7f1d1d"
      >
        <path
          d="M37.5 89L39.6 85.8L37.2 83L39.4 79.6L38.4 76.6M45.4 89L43.8 85L46.6 81.6L44.6 77.8L46.8 74.2L45.8 70M54.6 89L56.6 85.4L53.8 82L56 78.4L54.6 74M62.4 89L60.6 86L62.8 83L61.2 79"
          {...soft(1.4, "#f97316")}
        >
          <Pulse of="opacity" between={[0.4, 1]} seconds={2.2} />
        </path>
        <path d="M41.8 89L42.4 86L41.2 83.5M50 89L49.3 85.5L50.8 82.5" {...soft(FINE, "#fde047")}>
          <Pulse of="opacity" between={[1, 0.3]} seconds={1.6} />
        </path>
        <TorsoEdge outline="#450a0a" />
      </Body>
    </g>
  );
}
