/*
 * Draws the pet as one SVG group: the stage's name picks a row of size, colours and extras from a
 * table, and that row feeds a single body shared by all stages. The body is laid out around x = 0,
 * and the outer group moves and scales it, so growth changes no coordinate. Bobbing, blinking and
 * swinging arms are loops that sit inside the very group they move.
 */
import { AnimalEye } from "./kit/animals";
import { FINE, line, open, PART, soft } from "./kit/lines";
import { Loop, Shift, Turn } from "./kit/motion";
import { Mirrored, YinYang } from "./kit/signs";

interface Stage {
  scale: number;
  fill: string;
  outline: string;
  hasArms?: true;
  hasHalo?: true;
}

/** An egg isn't shown. */
const STAGES: Partial<Record<string, Stage>> = {
  baby: { scale: 0.7, fill: "#ddd6fe", outline: "#a78bfa" },
  child: { scale: 0.85, fill: "#bbf7d0", outline: "#4ade80" },
  teen: { scale: 1, fill: "#bfdbfe", outline: "#60a5fa", hasArms: true },
  adult: { scale: 1.1, fill: "#fecaca", outline: "#f87171", hasArms: true },
  elder: { scale: 1.05, fill: "#e5e7eb", outline: "#9ca3af", hasArms: true, hasHalo: true },
};

/** The virtual pet, beside the figure's legs. */
export function GotchiCompanionLayer({ stage }: { stage: string }) {
  // The stage is a plain string, and names such as "constructor" are inherited by every object
  // literal; without the own-property check they would yield a function instead of a row.
  const look = Object.hasOwn(STAGES, stage) ? STAGES[stage] : undefined;
  if (!look) return null;
  const { scale, fill, outline, hasArms, hasHalo } = look;
  // The translation stands before the scale, so the place isn't scaled along: the feet at y = 28
  // land at 75 + 28 × 0.7 = 94.6 for a baby and at 75 + 28 × 1.1 = 105.8 for an adult.
  return (
    <g transform={`translate(5 75) scale(${scale})`}>
      <g>
        <Shift
          by={[
            [0, 0],
            [0, -2],
            [0, 0],
          ]}
          seconds={2}
        />
        {hasHalo && (
          <ellipse cy={-5} rx={8} ry={2} {...open(PART, "#fbbf24")}>
            <Loop of="opacity" values={[0.5, 1, 0.5]} seconds={2} />
          </ellipse>
        )}
        <ellipse cy={15} rx={12} ry={14} fill={fill} {...line(PART, outline)} />
        <YinYang at={[0, 17]} radius={5} head="black" dot={0.8} outline={0.5} />
        <g>
          <Loop of="opacity" values={[1, 1, 1, 1, 0, 1, 1, 1, 1, 1]} seconds={3.5} />
          <AnimalEye at={[-4, 6]} radius={2} color="#000000" />
          <AnimalEye at={[4, 6]} radius={2} color="#000000" />
        </g>
        <path d="M-3 11Q0 14 3 11" {...soft(FINE)} />
        <g fill={outline}>
          <ellipse cx={-5} cy={28} rx={4} ry={2} />
          <ellipse cx={5} cy={28} rx={4} ry={2} />
        </g>
        {hasArms && (
          <Mirrored about={0}>
            <g>
              <Turn degrees={[-10, 10, -10]} about={[-12, 10]} seconds={1.5} />
              <ellipse cx={-14} cy={10} rx={4} ry={3} fill={fill} {...line(FINE, outline)} />
            </g>
          </Mirrored>
        )}
      </g>
    </g>
  );
}
