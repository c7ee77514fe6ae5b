/*
 * Draws small pets beside the avatar. Each layer uses coordinates around the pet's own origin and
 * leaves it to Placed to put the whole animal somewhere in the picture. Parts are painted from
 * back to front, so joints vanish under whatever follows. A Shift or Turn stands inside the group
 * it moves, and parts that must keep still stay outside that group.
 */
import { AnimalEye, FUR_LINES, Placed } from "../kit/animals";
import { FINE, line, soft } from "../kit/lines";
import { Shift, Turn } from "../kit/motion";
import { Mirrored } from "../kit/signs";

/**
 * The head, with its eye and mouth, has a group of its own so that it slides out alone. Its neck
 * ends at x=-5 and moves to -6.2 at most, still behind the shell, whose edge is near x=-8; a
 * longer slide could open a gap. The group without stroke keeps the turtle's outline from being
 * inherited by the eye.
 */
export const TurtlePetLayer = () => (
  <Placed at={[-4, 104]}>
    <g {...line(FINE, FUR_LINES.turtle)}>
      <path d="M8 3.4Q11 3.6 11.4 5.4Q9 5.8 7 5Z" fill="#a3e635" />
      <g>
        <Shift
          by={[
            [0, 0],
            [-1.2, 0],
            [0, 0],
          ]}
          seconds={5}
        />
        <path d="M-5 1.4Q-7.4 -3 -10.8 -2.6Q-14 -2.2 -13.6 1Q-13 3.6 -10 3.4Q-8 3.4 -6 5Z" fill="#a3e635" />
        <g stroke="none">
          <AnimalEye at={[-10.8, -0.1]} />
        </g>
        <path d="M-13 1.7Q-12 2.5 -11 2" {...soft(0.7, FUR_LINES.turtle)} />
      </g>
      <rect x={-6.4} y={3.4} width={4} height={4.4} rx={1.8} fill="#65a30d" />
      <rect x={3.4} y={3.4} width={4} height={4.4} rx={1.8} fill="#65a30d" />
      <path d="M-8 3.6C-8 -8 9 -8 9 3.6Z" fill="#16a34a" />
      <path
        d="M-2 -1.8L0.5 -3.6L3 -1.8V1L0.5 2.6L-2 1ZM0.5 -3.6V-5M3 -1.8L5.8 -3M-2 -1.8L-4.8 -3M3 1L5 3M-2 1L-4 3"
        {...soft(0.8, "#14532d")}
      />
      <rect x={-8.6} y={2.8} width={18.2} height={2.6} rx={1.3} fill="#a3e635" />
    </g>
  </Placed>
);

/**
 * Only the right wing, with its root at x=0.4, close to the mirror axis, where the body painted
 * later hides it. The lower wing comes first, so the upper one overlaps it.
 */
const Wing = () => (
  <g {...line(0.8, FUR_LINES.butterfly)}>
    <path d="M0.4 0.6Q4.4 -0.4 5 2.2Q5 5.4 2.8 5Q0.8 4 0.4 0.6Z" fill="#f0abfc" />
    <path d="M0.4 0Q1.4 -5.6 5.4 -5.6Q8 -5 6.8 -1.8Q5.2 1.4 0.4 0.8Z" fill="#c084fc" />
    <circle cx={5} cy={-3.2} r={0.9} fill="#fdf4ff" stroke="none" />
  </g>
);

/**
 * Two movements are nested: Shift carries the whole butterfly, while Turn flaps just the wings.
 * One drift of 6 seconds holds about 8.6 flaps of 0.7 seconds, so the two don't repeat in step.
 * The drift ends where it began, which avoids a jump on repeating.
 */
export const ButterflyPetLayer = () => (
  <Placed at={[2, 14]}>
    <Shift
      by={[
        [0, 0],
        [1.5, -2.5],
        [0, -4],
        [-1.5, -2],
        [0, 0],
      ]}
      seconds={6}
    />
    {/* Mirrored wings turn the other way by themselves. */}
    <Mirrored about={0}>
      <g>
        <Turn degrees={[0, 38, 0]} seconds={0.7} />
        <Wing />
      </g>
    </Mirrored>
    <path d="M-0.3 -3Q-0.8 -5.4 -2.4 -6M0.3 -3Q0.8 -5.4 2.4 -6" {...soft(0.6, "#3b0764")} />
    <ellipse rx={0.9} ry={3.4} fill="#3b0764" />
  </Placed>
);

/**
 * The face is painted over the spiky back and part of the front foot. The ear is centred on the
 * edge between face and back, so it has to follow both.
 */
export const HedgehogPetLayer = () => (
  <Placed at={[103, 106]}>
    <path
      d="M-5 -4.4L-3.8 -7.4L-1.8 -5.8L0 -8.6L1.8 -6.2L4.6 -8L5.2 -5L8.2 -5.4L7.8 -2.4L10.4 -1.4L8.8 0.8L10.2 3L7.6 4.6H-3Z"
      fill="#78350f"
      {...line(FINE, FUR_LINES.hedgehog)}
    />
    <path
      d="M-0.6 -4L-0.2 -2.4M3 -4L3.2 -2.4M1.6 -0.8L1.8 0.8M5.4 -1.6L5.4 0M4.4 2L4.4 3.4"
      {...soft(0.8, "#d6a374")}
    />
    <ellipse cx={-2.4} cy={5} rx={2} ry={1.1} fill="#92400e" {...line(0.8, FUR_LINES.hedgehog)} />
    <ellipse cx={4.8} cy={5} rx={2} ry={1.1} fill="#92400e" {...line(0.8, FUR_LINES.hedgehog)} />
    <path
      d="M-3.4 -4.2Q0.6 -3 0 1Q-0.6 4.6 -4 4.6Q-7.4 4.4 -10 1.8Q-10.4 0.6 -8.8 0Q-6.6 -4 -3.4 -4.2Z"
      fill="#fcd9b0"
      {...line(FINE, FUR_LINES.hedgehog)}
    />
    <circle cx={-1.4} cy={-3.2} r={1.6} fill="#fcd9b0" {...line(0.8, FUR_LINES.hedgehog)} />
    <circle cx={-9.8} cy={0.9} r={1.2} fill="#1c1917" />
    <AnimalEye at={[-5.2, -0.6]} />
    <path d="M-7.6 2.6Q-6.4 3.4 -5.2 2.6" {...soft(0.7, FUR_LINES.hedgehog)} />
  </Placed>
);

const PINK = { fill: "#fbcfe8", ...line(FINE, "#db2777") };

/**
 * The same strands are drawn twice: 2.8 wide in dark pink, then 1.4 wide in a lighter one, which
 * leaves a rim of 0.7 on either side. They turn about a point near their roots.
 */
const Gills = () => (
  <g>
    <Turn degrees={[8, -8, 8]} about={[5.4, -1]} seconds={1.8} />
    <path d="M5 -2.4Q8 -3 9.6 -6M5.4 -0.4Q8.6 0 11 -1.6" {...soft(2.8, "#db2777")} />
    <path d="M5 -2.4Q8 -3 9.6 -6M5.4 -0.4Q8.6 0 11 -1.6" {...soft(1.4, "#f472b6")} />
  </g>
);

/**
 * The gills must come before the head, which covers their roots and the point they turn about.
 */
export const AxolotlPetLayer = () => (
  <Placed at={[62, 111]}>
    <path d="M2 2.4Q8 1.4 13.4 2.4Q14.6 4.4 12.4 5.4Q7 7.8 1 6.4Z" {...PINK} />
    <ellipse cx={0.6} cy={4.4} rx={5} ry={3} {...PINK} />
    <ellipse cx={-3} cy={6.8} rx={1.7} ry={1.1} {...PINK} />
    <ellipse cx={4} cy={6.8} rx={1.7} ry={1.1} {...PINK} />
    <Mirrored about={0}>
      <Gills />
    </Mirrored>
    <ellipse cy={-0.4} rx={6.8} ry={4.6} {...PINK} />
    <AnimalEye at={[-3.6, -0.8]} radius={0.9} />
    <AnimalEye at={[3.6, -0.8]} radius={0.9} />
    <path d="M-1.8 0.8Q0 2.4 1.8 0.8" {...soft(0.8, "#9d174d")} />
    <g fill="#f472b6" opacity={0.5}>
      <ellipse cx={-4.4} cy={1.4} rx={1.1} ry={0.7} />
      <ellipse cx={4.4} cy={1.4} rx={1.1} ry={0.7} />
    </g>
  </Placed>
);
