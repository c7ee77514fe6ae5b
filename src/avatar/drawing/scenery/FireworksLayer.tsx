/*
 * Draws fireworks from a table in which each row gives the place, colour, rays and timing of a
 * burst. A burst is a group moved to its own centre, so each ray can be a horizontal line from 0
 * that is then turned into place. The flash and the rays use the offset of their row, while the
 * sparks add 0.3 to it. Rays and sparks start from an opacity of 0 and stay unseen unless an
 * animation shows them.
 */
import { soft } from "../kit/lines";
import { Loop, Pulse } from "../kit/motion";

/**
 * The colour is also the key of the burst, so no two rows may share one. Rays are spread evenly: 8
 * stand 45 degrees apart, 6 stand 60 and 10 stand 36.
 */
const BURSTS = [
  { x: 15, y: 15, color: "#FFD700", rays: 8, reach: 12, core: 8, seconds: 2, from: 0 },
  { x: 85, y: 20, color: "#FF1493", rays: 6, reach: 10, core: 7, seconds: 2.5, from: 0.8 },
  { x: 25, y: 100, color: "#9B59B6", rays: 8, reach: 9, core: 6, seconds: 2.3, from: 0.5 },
  { x: 75, y: 105, color: "#FF6347", rays: 10, reach: 11, core: 7, seconds: 2.4, from: 1.2 },
];

/** Four bursts, each at its own pace: a flash, its rays, and a spark at the end of each ray. */
export const FireworksLayer = () => (
  <g opacity={0.85}>
    {BURSTS.map(({ x, y, color, rays, reach, core, seconds, from }) => (
      <g key={color} transform={`translate(${x} ${y})`} fill={color}>
        <circle r={0}>
          <Pulse of="r" between={[0, core]} seconds={seconds} from={from} />
          <Loop of="opacity" values={[1, 0.3, 0]} seconds={seconds} from={from} />
        </circle>
        {Array.from({ length: rays }, (_, ray) => (
          <g key={ray} transform={`rotate(${(ray * 360) / rays})`}>
            <path d={`M0 0H${reach}`} {...soft(0, color)} opacity={0}>
              <Pulse of="opacity" between={[0, 1]} seconds={seconds} from={from} />
              <Pulse of="stroke-width" between={[0, 1.5]} seconds={seconds} from={from} />
            </path>
            <circle cx={reach} r={1.5} opacity={0}>
              <Pulse of="opacity" between={[0, 1]} seconds={seconds} from={from + 0.3} />
            </circle>
          </g>
        ))}
      </g>
    ))}
  </g>
);
