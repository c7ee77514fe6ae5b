import { MAIN, open } from "../kit/lines";

export const GlassesLayer = () => (
  <g {...open(MAIN)} opacity={0.8}>
    <circle cx={34} cy={38} r={11} />
    <circle cx={66} cy={38} r={11} />
    <path d="M45 38H55M23 38L15 40M77 38L85 40" />
  </g>
);
