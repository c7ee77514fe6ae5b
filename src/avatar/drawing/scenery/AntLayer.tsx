/*
 * Draws an upright ant from three ellipses, with its legs, feelers and arms given for one side and
 * wrapped in Mirrored about x 0. The origin is the middle of the head, and Placed puts it at [72,
 * 100]. The head group sways about [0, 4], and the feelers and arms swing on pivots of their own
 * inside it, so they are carried along with the head. Each list of angles ends where it began,
 * which avoids a jump on repeating.
 */
import { AnimalEye, Placed } from "../kit/animals";
import { FINE, line, soft } from "../kit/lines";
import { Turn } from "../kit/motion";
import { Mirrored } from "../kit/signs";

/**
 * Besides the lines this fills the feeler tips, which switch off the stroke they would inherit
 * from the group around them.
 */
const OUTLINE = "#1f2937";
const BAND = "#52525b";

/** Stands upright beside the right shoe. */
export const AntLayer = () => (
  <Placed at={[72, 100]}>
    <Mirrored about={0}>
      <path
        d="M2.4 6Q6.4 6 7.4 3.4Q8.6 2 10 2.6M2.8 7.6Q7 8 9 9.4Q10.4 10.4 10.8 11.8M2.4 9Q6 11 7 14.4Q7.6 16.6 9.2 17.4"
        {...soft(1.3, OUTLINE)}
      />
    </Mirrored>
    <g fill="#3f3f46" {...line(FINE, OUTLINE)}>
      <ellipse cy={13.2} rx={4.6} ry={5.4} />
      <path d="M-3.4 12Q0 13.6 3.4 12M-3.2 15Q0 16.6 3.2 15" {...soft(FINE, BAND)} />
      <ellipse cy={6.6} rx={3} ry={3} />
      <path d="M-1.6 6.8Q0 7.6 1.6 6.8" {...soft(FINE, BAND)} />
      <g>
        <Turn degrees={[-2, 2, -2]} about={[0, 4]} seconds={3} />
        <Mirrored about={0}>
          <g>
            <Turn degrees={[5, -10, 5]} about={[1.8, -3]} seconds={2} />
            <path d="M1.8 -3Q2.6 -6 5 -6.6" {...soft(0.9, OUTLINE)} />
            <circle cx={5.2} cy={-6.6} r={0.9} fill={OUTLINE} stroke="none" />
          </g>
          <g>
            <Turn degrees={[0, 8, 0]} about={[1.6, 3]} seconds={2.5} />
            <path d="M1.4 3Q3 4 1 5.4" {...soft(FINE, OUTLINE)} />
          </g>
        </Mirrored>
        <ellipse rx={4.8} ry={4} />
        <path d="M-2 -2.6Q0 -3.2 2 -2.6" {...soft(FINE, BAND)} />
        <g stroke="none">
          <AnimalEye at={[-2.2, 0]} radius={1.2} color="#09090b" />
          <AnimalEye at={[2.2, 0]} radius={1.2} color="#09090b" />
        </g>
      </g>
    </g>
  </Placed>
);
