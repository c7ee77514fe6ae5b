/*
 * Draws a chain and a scarf as SVG groups, where later shapes lie over earlier ones, so the order
 * of the elements matters.
 */
import { FINE, line, PART, soft } from "../kit/lines";
import { Turn } from "../kit/motion";

/**
 * These points lie on the chain's curve: at its middle, x=50, that reaches 65/4 + 77.4/2 + 65/4 =
 * 71.2. A changed path needs new points. The x values also serve as React keys, so none may
 * repeat.
 */
const LINKS = [
  [41.2, 67.9],
  [45.2, 70.3],
  [50, 71.2],
  [54.8, 70.3],
  [58.8, 67.9],
] as const;

export const SilverChainLayer = () => (
  <g>
    <path d="M38 65Q50 77.4 62 65" {...soft(3.7, "#475569")} />
    <path d="M38 65Q50 77.4 62 65" {...soft(2.5, "#94a3b8")} />
    {LINKS.map(([x, y]) => (
      <circle key={x} cx={x} cy={y} r={1.3} fill="#e2e8f0" {...line(0.5, "#64748b")} />
    ))}
    <rect x={47.5} y={72.5} width={5} height={6} rx={1.2} fill="#cbd5e1" {...line(FINE, "#475569")} />
    <circle cx={50.8} cy={74.6} r={0.8} fill="white" />
  </g>
);

const RED = { fill: "#dc2626", ...line(PART, "#991b1b") };

/**
 * The hanging end comes first and turns about a point at y=68, which the neck wrap then covers, so
 * the joint stays hidden while it swings.
 */
export const RedScarfLayer = () => (
  <g>
    <g>
      <Turn degrees={[-2, 2, -2]} about={[40, 68]} seconds={3.5} />
      <path d="M37.6 84V86.6M39.9 84V87.2M42.2 84V86.6" {...soft(1.2, "#991b1b")} />
      <rect x={36.4} y={67} width={7} height={17.5} rx={1.6} {...RED} />
      <path d="M37 77.2H42.8M37 80.6H42.8" stroke="#991b1b" strokeWidth={1.4} />
    </g>
    <path
      d="M39 62Q50 66 61 62Q64.6 62.6 64 67Q63.6 69.4 61 70Q50 73 39 70Q36.4 69.4 36 67Q35.4 62.6 39 62Z"
      {...RED}
    />
    <path d="M41 66.4Q50 69.6 60 66.2" {...soft(FINE, "#991b1b")} />
  </g>
);
