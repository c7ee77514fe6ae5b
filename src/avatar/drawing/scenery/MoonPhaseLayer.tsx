/*
 * Shows a pale moon with craters, a halo and stars while isNight holds for the current time, and
 * nothing otherwise. The time is kept in state and renewed every minute, and both the night test
 * and the phase are worked out from it. The phase picks how far a dark disc is shifted, and a clip
 * keeps that disc within the moon, so the part it leaves uncovered is the lit one.
 */
import { useState } from "react";
import { useInterval } from "#/lib/useInterval";
import { Placed } from "../kit/animals";
import { useDefinitionId, usePaint } from "../kit/definitions";
import { Pulse } from "../kit/motion";
import { isNight, moonPhase } from "./moonPhase";

/**
 * Sizes the moon, its clip and the shadow. The shifts below are quarters of it, 35 / 4 being 8.75,
 * so they must change along with it.
 */
const RADIUS = 35;

/** How far the shadow has moved off the disc, from the new moon on; at the full moon there is none. */
const SHADOWS = [0, -8.75, -17.5, -26.25, undefined, 26.25, 17.5, 8.75];

const CRATERS = [
  { x: -12, y: -10, radius: 6, opacity: 0.3 },
  { x: 11, y: -16, radius: 4, opacity: 0.25 },
  { x: 14, y: 8, radius: 7, opacity: 0.3 },
  { x: -8, y: 16, radius: 4.5, opacity: 0.25 },
  { x: 3, y: -1, radius: 2.6, opacity: 0.2 },
];

/**
 * Everything but x and y is spread onto Pulse, so the other names must be its props. The lower
 * limit also serves as the star's own opacity.
 */
const STARS = [
  { x: -50, y: -25, between: [0.2, 0.6], seconds: 2, from: 0 },
  { x: 45, y: -35, between: [0.3, 0.7], seconds: 1.5, from: 0.5 },
  { x: 55, y: 15, between: [0.2, 0.6], seconds: 2.5, from: 1 },
  { x: -45, y: 30, between: [0.2, 0.5], seconds: 1.8, from: 0.3 },
] as const;

/** The moon as it stands tonight. By day there is none. */
export function MoonPhaseLayer() {
  const [now, setNow] = useState(() => new Date());
  useInterval(() => setNow(new Date()), 60_000);
  const idOf = useDefinitionId();
  const paint = usePaint();
  // This return has to stay below the hooks, because React needs them called in the same order at
  // every render, by day too.
  if (!isNight(now)) return null;
  const phase = moonPhase(now);
  // Phase 1 shifts the disc 8.75 to the left and leaves a thin crescent on the right; phase 5
  // shifts it 26.25 to the right and leaves most of the left lit. The test below compares with
  // undefined because the new moon's shift is 0, which a plain truth test would drop.
  const shadow = SHADOWS[phase];
  return (
    <g opacity={0.5}>
      <Placed at={[-15, -20]}>
        <clipPath id={idOf("moonClip")}>
          <circle r={RADIUS} />
        </clipPath>
        <circle r={50} fill="rgba(255, 250, 205, 0.15)">
          <Pulse of="r" between={[50, 60]} seconds={6} />
          <Pulse of="opacity" between={[0.1, 0.2]} seconds={6} />
        </circle>
        <circle r={RADIUS} fill="#fffacd" opacity={0.9} />
        {CRATERS.map(({ x, y, radius, opacity }) => (
          <circle key={x} cx={x} cy={y} r={radius} fill="#e8e0a0" opacity={opacity} />
        ))}
        {shadow !== undefined && (
          <g clipPath={paint("moonClip")}>
            <circle
              cx={shadow}
              r={phase === 0 ? RADIUS + 2 : RADIUS}
              fill="#1a1a2e"
              opacity={phase === 0 ? 0.95 : 0.9}
            />
          </g>
        )}
        {STARS.map(({ x, y, ...twinkle }) => (
          <circle key={x} cx={x} cy={y} r={1.2} fill="white" opacity={twinkle.between[0]}>
            <Pulse of="opacity" {...twinkle} />
          </circle>
        ))}
      </Placed>
    </g>
  );
}
