/*
 * Draws the pet as an SVG picture that depends on nothing but its props and the picture clock. An
 * egg has a drawing of its own, and each later stage shares one body whose colours, size, arms and
 * halo come from a table. The mood picks the eyes and the mouth and decides which motions are
 * mounted at all: stillness is reached by leaving the motion elements out. Asleep, the pet
 * breathes and snores instead of bobbing; dead, it is paler and keeps still.
 */
import { useRef } from "react";
import { line, open, PART, soft } from "#/avatar/drawing/kit/lines";
import { Grow, Loop, Pulse, Shift, Turn } from "#/avatar/drawing/kit/motion";
import { Mirrored, YinYang } from "#/avatar/drawing/kit/signs";
import { usePictureClock } from "#/avatar/drawing/pictureClock";
import type { GotchiStage, HatchedStage, Mood } from "./pet";

interface StageLook {
  fill: string;
  outline: string;
  size: number;
  /**
   * Typed as true and optional, so a stage without arms leaves the field out instead of saying
   * false.
   */
  hasArms?: true;
  hasHalo?: true;
}

/**
 * Size shrinks the drawing towards the ground point 50, 112, so the feet stay on the ground at
 * each stage. The head's top lies at y 32, 80 above the ground: a baby at 0.6 reaches up to 112 -
 * 48 = 64, an adult to 32.
 */
const STAGES: Record<HatchedStage, StageLook> = {
  baby: { fill: "#ddd6fe", outline: "#a78bfa", size: 0.6 },
  child: { fill: "#bbf7d0", outline: "#4ade80", size: 0.75 },
  teen: { fill: "#bfdbfe", outline: "#60a5fa", size: 0.9, hasArms: true },
  adult: { fill: "#fecaca", outline: "#f87171", size: 1, hasArms: true },
  elder: { fill: "#e5e7eb", outline: "#9ca3af", size: 0.95, hasArms: true, hasHalo: true },
};
const INK = "#1f2937";
/**
 * Pixels for the 100 units of the viewBox, so one unit is 1.9 pixels wide. The clock and the svg
 * both get this number; keep them on the same one.
 */
const WIDTH = 190;

interface GotchiFigureProps {
  stage: GotchiStage;
  mood: Mood;
  isSleeping: boolean;
}

/** The pet in a frame of 100 by 120, standing on y 112. */
export function GotchiFigure({ stage, mood, isSleeping }: GotchiFigureProps) {
  const picture = useRef<SVGSVGElement>(null);
  usePictureClock(picture, WIDTH);
  return (
    <svg ref={picture} viewBox="0 0 100 120" width={WIDTH} aria-hidden="true" className="overflow-visible">
      <ellipse cx={50} cy={113} rx={26} ry={3.5} fill="black" opacity={0.25} />
      {stage === "egg" ? (
        <Egg isDead={mood === "dead"} />
      ) : (
        <Hatched look={STAGES[stage]} mood={isSleeping && mood !== "dead" ? "sleeping" : mood} />
      )}
    </svg>
  );
}

/**
 * Sways and swells about the point where it touches the ground, so that point stays put. A dead
 * egg has no Turn, and its only growth factor is 1. The other moods make no difference to an egg.
 */
const Egg = ({ isDead }: { isDead: boolean }) => (
  <g>
    {!isDead && <Turn degrees={[-2, 2, -2]} about={[50, 112]} seconds={2} />}
    <Grow factors={isDead ? [1] : [1, 1.02, 1]} about={[50, 112]} seconds={2}>
      <path
        d="M50 24C70 24 83 56 83 77C83 98 68 112 50 112C32 112 17 98 17 77C17 56 30 24 50 24Z"
        fill="#fef3c7"
        {...line(2.5, "#fcd34d")}
      />
      <path d="M25 56L33 62L39 54L46 61M62 96L68 90L73 97" {...soft(1.8, "#fcd34d")} />
      <YinYang at={[50, 78]} radius={11} head="black" dot={1.7} outline={1} />
    </Grow>
  </g>
);

/**
 * The groups are nested by what moves together. The feet lie outside the moving group and stay on
 * the ground while the body bobs; the halo lies inside it but outside Grow, so it bobs along
 * without being stretched by the breathing.
 */
function Hatched({ look, mood }: { look: StageLook; mood: Mood }) {
  const { fill, outline, size, hasArms, hasHalo } = look;
  // Sleep and death both stop the bobbing and the waving arms. Only sleep puts something in their
  // place: the body stretches to 1.05 of its height about y 108, its lower edge.
  const isAsleep = mood === "sleeping";
  const isDead = mood === "dead";
  return (
    <g transform={`translate(50 112) scale(${size}) translate(-50 -112)`} opacity={isDead ? 0.7 : 1}>
      <g fill={outline}>
        <ellipse cx={37} cy={109} rx={10} ry={4.5} />
        <ellipse cx={63} cy={109} rx={10} ry={4.5} />
      </g>
      <g>
        {!isAsleep && !isDead && <Shift by={BOB} seconds={1} />}
        <Grow factors={isAsleep ? [1, [1, 1.05], 1] : [1]} about={[50, 108]} seconds={2}>
          {hasArms && (
            <Mirrored>
              <g>
                {!isDead && !isAsleep && <Turn degrees={[-10, 10, -10]} about={[21, 76]} seconds={1} />}
                <ellipse
                  cx={15}
                  cy={74}
                  rx={9}
                  ry={5.5}
                  fill={fill}
                  {...line(2, outline)}
                  transform="rotate(-28 15 74)"
                />
              </g>
            </Mirrored>
          )}
          <path
            d="M50 32C70 32 82 50 82 73C82 95 69 108 50 108C31 108 18 95 18 73C18 50 30 32 50 32Z"
            fill={fill}
            {...line(2.5, outline)}
          />
          <YinYang at={[50, 91]} radius={9} head="black" dot={1.4} outline={0.8} />
          <Eyes mood={mood} />
          <path d={MOUTHS[mood]} {...soft(2, INK)} fill={mood === "happy" ? "#9f1239" : "none"} />
          {mood !== "sick" && !isDead && (
            <g fill="#fb7185" opacity={0.35}>
              <ellipse cx={29} cy={67} rx={4.5} ry={2.8} />
              <ellipse cx={71} cy={67} rx={4.5} ry={2.8} />
            </g>
          )}
        </Grow>
        {hasHalo && (
          <ellipse cx={50} cy={22} rx={17} ry={4.5} {...open(3, "#fbbf24")}>
            <Pulse of="opacity" between={[0.5, 1]} seconds={2} />
          </ellipse>
        )}
      </g>
      {isAsleep && <Snore />}
    </g>
  );
}

/**
 * The y axis of an SVG points down, so -3 lifts the body. It ends where it began, which lets the
 * loop repeat without a jump.
 */
const BOB = [
  [0, 0],
  [0, -3],
  [0, 0],
] as const;

/**
 * Without a path the d attribute is left out and nothing is drawn, so a dead pet has no mouth. The
 * happy one is closed with Z because it alone is filled; the others are bare strokes.
 */
const MOUTHS: Record<Mood, string | undefined> = {
  dead: undefined,
  sick: "M42 74Q44 71 46 74T50 74T54 74T58 74",
  sad: "M43 76Q50 69 57 76",
  happy: "M41 70H59Q57 80 50 80Q43 80 41 70Z",
  content: "M44 72Q50 77 56 72",
  neutral: "M44 73H56",
  sleeping: "M46 73H54",
};

/**
 * Each special mood returns early; happy, content and neutral fall through to the round eyes at
 * the end and differ there only by whether the pet is happy.
 */
function Eyes({ mood }: { mood: Mood }) {
  if (mood === "sleeping") return <path d="M32 60Q37 64 42 60M58 60Q63 64 68 60" {...soft(2.2, INK)} />;
  if (mood === "dead")
    return <path d="M33 55L41 63M41 55L33 63M59 55L67 63M67 55L59 63" {...soft(2.4, INK)} />;
  if (mood === "sick") {
    return (
      <>
        <Spiral x={37} turn={360} />
        <Spiral x={63} turn={-360} />
      </>
    );
  }
  // The tear stands outside Mirrored, so it falls from one eye only. Its Shift and its Loop both
  // take 1.6 seconds and must keep the same length, or the fading would drift away from the fall.
  if (mood === "sad") {
    return (
      <>
        <Mirrored>
          <circle cx={37} cy={60} r={6} fill="white" {...line(1.2, INK)} />
          <circle cx={37} cy={62.5} r={3} fill={INK} />
          <path d="M31 53L41 49" {...soft(2, INK)} />
        </Mirrored>
        <path d="M32 68Q28.5 73 32 74.5Q35.5 73 32 68Z" fill="#38bdf8">
          <Shift by={FALL} seconds={1.6} />
          <Loop of="opacity" values={[1, 1, 0]} seconds={1.6} />
        </path>
      </>
    );
  }
  // These eyes are listed by x instead of mirrored, because the white glint sits 1.6 to the right
  // in both. The happy pupil grows to 5.4 at most and stays inside the white of 7.2.
  const isHappy = mood === "happy";
  return (
    <>
      {[37, 63].map((x) => (
        <g key={x}>
          <circle cx={x} cy={59} r={isHappy ? 7.2 : 6} fill="white" {...line(1.2, INK)} />
          <circle cx={x} cy={59} r={isHappy ? 4.8 : 3.6} fill={INK}>
            {isHappy && <Pulse of="r" between={[4.8, 5.4]} seconds={1.5} />}
          </circle>
          <circle cx={x + 1.6} cy={57.3} r={isHappy ? 1.9 : 1.2} fill="white" />
        </g>
      ))}
    </>
  );
}

/**
 * Three points for the three opacities 1, 1, 0 of the tear: it fades on the longer last stretch,
 * from 5 to 16.
 */
const FALL = [
  [0, 0],
  [0, 5],
  [0, 16],
] as const;

/**
 * The path is drawn around 0, 0 and the outer group carries it to the eye, so the turn needs no
 * centre of its own. The two eyes get 360 and -360 and spin in opposite directions.
 */
const Spiral = ({ x, turn }: { x: number; turn: number }) => (
  <g transform={`translate(${x} 59)`}>
    <path
      d="M0 0C1.6 -1.6 3 0.8 1 2.4C-1.6 4.2 -4.4 1.4 -3.8 -1.4C-3 -5 2.4 -5.6 4.8 -2.6"
      {...soft(PART, INK)}
    >
      <Turn degrees={[0, turn]} seconds={2} />
    </path>
  </g>
);

/** Three letters that rise one after the other. */
const Snore = () => (
  <g fill="#c4b5fd" fontWeight={700} textAnchor="middle" aria-hidden="true">
    {(["z", "Z", "Z"] as const).map((letter, i) => (
      <text key={i} x={84 + i * 8} y={46 - i * 12} fontSize={11 + i * 4}>
        {letter}
        <Loop of="opacity" values={[0, 1, 1, 0]} seconds={2.4} from={i * 0.5} />
        <Shift by={RISE} seconds={2.4} from={i * 0.5} />
      </text>
    ))}
  </g>
);

/**
 * From 4 below its place to 8 above it. The opacity is 0 at both ends of the same 2.4 seconds,
 * which hides the jump back to the start. At full size the last letter is centred on x 100, the
 * edge of the frame, and is seen whole only because the svg lets its content overflow.
 */
const RISE = [
  [0, 4],
  [3, -8],
] as const;
