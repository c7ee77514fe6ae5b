/*
 * Lays colour, sheen and dark bands along one path and swings them together about its root at 60,
 * 82.
 */
import { Tail } from "../kit/animals";
import { open, soft } from "../kit/lines";
import { Turn } from "../kit/motion";

/**
 * With pathLength 100 the dashes count in hundredths: bands at 34 to 41, 54 to 61 and 74 to 81.
 */
const TAIL = "M60 82C78 88 92 78 92 62C92 53 95 46 98 43";

/** The raccoon's tail, which swings behind everything. */
export const RaccoonPantsLayer = () => (
  <g>
    <Turn degrees={[-5, 8, -5]} about={[60, 82]} seconds={2} />
    <Tail d={TAIL} width={10} fill="#6b7280" outline="#374151" />
    <path d={TAIL} {...soft(4, "#9ca3af")} opacity={0.5} />
    <path d={TAIL} pathLength={100} strokeDasharray="0 34 7 13 7 13 7 100" {...open(10, "#374151")} />
    <ellipse cx={97.6} cy={43.4} rx={4} ry={3.5} fill="#374151" transform="rotate(-50 97.6 43.4)" />
  </g>
);
