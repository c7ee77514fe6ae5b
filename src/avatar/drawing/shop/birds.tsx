/*
 * Three birds, each drawn around 0, 0 and set in its place by Placed. Later shapes cover earlier
 * ones, so beaks, eyes and lids depend on their order. The owl blinks with lids of its own, while
 * the penguin and the duckling rock as a whole because their Turn sits directly inside Placed.
 */
import { AnimalEye, FUR_LINES, Placed } from "../kit/animals";
import { FINE, line, soft } from "../kit/lines";
import { Loop, Turn } from "../kit/motion";
import { Mirrored } from "../kit/signs";

/**
 * Used for all three beaks and for the penguin's feet.
 */
const ORANGE = { fill: "#f97316", ...line(0.6, "#c2410c") };

/**
 * The lids are rectangles over the eyes, nearly flat at height 0.01. They drop to 5.6 within 0.18
 * s, which just covers the white circles of radius 2.8, and are up again by 0.36 s of the 4.5 s
 * loop. They must follow the eyes to hide them and come before the beak, which stays visible.
 */
export const OwlPetLayer = () => (
  <Placed at={[100, 46]}>
    <g fill="#92400e" {...line(FINE, FUR_LINES.owl)}>
      <path d="M-6.6 -10.4Q-3.6 -8.8 0 -8.8Q3.6 -8.8 6.6 -10.4Q6.4 -6.6 6.8 -3Q7.6 8.6 0 9Q-7.6 8.6 -6.8 -3Q-6.4 -6.6 -6.6 -10.4Z" />
      <ellipse cy={3.6} rx={4.3} ry={4.7} fill="#fbbf24" stroke="none" />
      <Mirrored about={0}>
        <path d="M-6.6 -0.6Q-9 4 -5.4 7.2Q-3.8 3.4 -4.8 -0.4Z" />
      </Mirrored>
    </g>
    <path d="M-2.4 2.6Q-1.2 4 0 2.6Q1.2 4 2.4 2.6M-1.2 5.2Q0 6.6 1.2 5.2" {...soft(0.7, "#b45309")} />
    <Mirrored about={0}>
      <circle cx={2.8} cy={-3.6} r={2.8} fill="white" {...line(0.6, FUR_LINES.owl)} />
      <path d="M1.2 9.2V10M2.6 9V9.8" {...soft(1.1, "#f97316")} />
    </Mirrored>
    <AnimalEye at={[-2.5, -3.6]} radius={1.5} />
    <AnimalEye at={[2.5, -3.6]} radius={1.5} />
    {[-2.8, 2.8].map((x) => (
      <rect key={x} x={x - 2.8} y={-6.4} width={5.6} height={0.01} rx={2.4} fill="#92400e">
        <Loop
          of="height"
          values={[0.01, 5.6, 0.01, 0.01, 0.01]}
          keyTimes={[0, 0.04, 0.08, 0.5, 1]}
          seconds={4.5}
        />
      </rect>
    ))}
    <path d="M-1.2 -2H1.2L0 0.4Z" {...ORANGE} />
  </Placed>
);

/**
 * The left wing lifts by 14 degrees about its shoulder in the same 1.8 s as the rocking, so the
 * two stay in step; the right wing has no motion of its own.
 */
export const PenguinPetLayer = () => (
  <Placed at={[6, 99]}>
    <Turn degrees={[-3, 3, -3]} about={[0, 4]} seconds={1.8} />
    <ellipse cx={-2.4} cy={7.4} rx={2.5} ry={1.3} {...ORANGE} />
    <ellipse cx={2.4} cy={7.4} rx={2.5} ry={1.3} {...ORANGE} />
    <g fill="#1f2937" {...line(FINE, FUR_LINES.penguin)}>
      <path d="M0 -7.5C3.8 -7.5 5 -4.6 5 -1.6C5.8 1.4 5.6 7.5 0 7.5C-5.6 7.5 -5.8 1.4 -5 -1.6C-5 -4.6 -3.8 -7.5 0 -7.5Z" />
      <g>
        <Turn degrees={[0, 14, 0]} about={[-4.6, -0.6]} seconds={1.8} />
        <path d="M-4.4 -1Q-8.4 1.4 -7.4 5Q-5 4.4 -4.2 2Z" />
      </g>
      <path d="M4.6 -0.6Q6.8 2 5.8 4.8Q4.6 4 4.2 2Z" />
    </g>
    <path
      d="M0 -3C1 -4.8 3.7 -4.8 3.7 -2.2C3.7 -1 3.2 -0.4 3.4 1C4 4.6 2.6 6.4 0 6.4C-2.6 6.4 -4 4.6 -3.4 1C-3.2 -0.4 -3.7 -1 -3.7 -2.2C-3.7 -4.8 -1 -4.8 0 -3Z"
      fill="white"
    />
    <AnimalEye at={[-1.9, -2.6]} radius={0.9} />
    <AnimalEye at={[1.9, -2.6]} radius={0.9} />
    <path d="M-1.2 -1.6H1.2L0 0.2Z" {...ORANGE} />
  </Placed>
);

/**
 * For the duckling's body and head. The head is drawn after the beak and hides its root.
 */
const YELLOW = { fill: "#fde047", ...line(FINE, "#ca8a04") };

/** A duckling that waddles to the left. */
export const DuckPetLayer = () => (
  <Placed at={[16, 108]}>
    <Turn degrees={[-4, 4, -4]} about={[0, 3]} seconds={1.4} />
    <path d="M-0.8 5V7.2H-2.6M2.6 5V7.2H0.8" {...soft(1.3, "#f97316")} />
    <path d="M-4.4 0.4Q-1 -1 2 -0.4Q4.8 0.2 7.8 -2.4Q8.6 5.8 1.4 5.8Q-5.4 5.8 -4.4 0.4Z" {...YELLOW} />
    <path d="M0 2Q2.4 4.6 5.2 1.6" {...soft(0.9, "#ca8a04")} />
    <path d="M-6.6 -3.4Q-10 -3.4 -9.8 -2Q-9 -1 -6.4 -1.4Z" {...ORANGE} />
    <circle cx={-3.4} cy={-3.4} r={4} {...YELLOW} />
    <path d="M-3.2 -7.4Q-2.6 -9 -1.4 -8.8" {...soft(FINE, "#ca8a04")} />
    <AnimalEye at={[-4.8, -3.9]} radius={0.9} />
  </Placed>
);
