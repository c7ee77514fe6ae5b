/*
 * Draws the outfits with running rainbows, glows and twinkling stars. Each component first defines
 * its gradients and filters, then passes references to them into the shared body as if they were
 * plain colours. A definition and its reference meet only through the name, so both have to change
 * together.
 */
import { Drawstrings, HoodLine, ShineMarks } from "../kit/clothes";
import {
  Glow,
  Gradient,
  RadialGradient,
  Rainbow,
  RAINBOW_OF_FIVE,
  RAINBOW_OF_THREE,
  usePaint,
} from "../kit/definitions";
import { BLACK, line, MAIN, open, PART } from "../kit/lines";
import { Pulse } from "../kit/motion";
import { CrownSign, Glyph, Lettering } from "../kit/signs";
import { Body, type OutfitProps } from "./Body";

/**
 * Each stop passes through seven values, the six colours and the first again, so in 6 seconds
 * every step takes one. The third number in `dx` pushes the "T", and the "A" with it, to the right
 * to open the gap for the drawstrings.
 */
export function BetaLegendHoodie(figure: OutfitProps) {
  const paint = usePaint();
  const rainbow = paint("betaLegendGradient");
  return (
    <g>
      <Rainbow name="betaLegendGradient" starts={RAINBOW_OF_FIVE} seconds={6} />
      <Body
        {...figure}
        cloth={rainbow}
        trousers="#2c3e50"
        shoes={BLACK}
        shoeOutline={rainbow}
        shoeLine={MAIN}
        onShoes={<ShineMarks opacity={0.7} />}
      >
        <HoodLine depth={60} />
        {/* The drawstrings hang between "BE" and "TA". */}
        <Lettering at={[50, 80]} size={6} dx="0 0 10.6" fill="white" {...line(0.3)}>
          BETA
        </Lettering>
        <Drawstrings />
      </Body>
    </g>
  );
}

/**
 * Here the cloth is dark and the rainbow is in the outlines; the torso's outline follows from
 * `outline`. The grid's five lines are one path, since a single straight line has no box for the
 * gradient to run across. Crown and digit share a group, so they get one glow together.
 */
export function SudokuLegendSweater(figure: OutfitProps) {
  const paint = usePaint();
  const rainbow = paint("sudokuLegendGradient");
  // The body puts this on sleeves, torso and shoes only; what lies on the chest has to name it
  // again.
  const glow = paint("sudokuLegendGlow");
  return (
    <g>
      <Rainbow name="sudokuLegendGradient" starts={RAINBOW_OF_THREE} seconds={4} />
      <Glow name="sudokuLegendGlow" blur={1.2} />
      <Body
        {...figure}
        cloth="#111827"
        outline={rainbow}
        sleeveLine={1.8}
        trousers="#2c3e50"
        legOutline={BLACK}
        shoes={BLACK}
        shoeOutline={rainbow}
        shoeLine={MAIN}
        filter={glow}
        onShoes={<ShineMarks opacity={0.85} />}
      >
        <path
          d="M40 70V88M50 70V88M60 70V88M35 76H65M35 82H65"
          {...open(0.8, rainbow)}
          opacity={0.85}
          filter={glow}
        />
        <g filter={glow}>
          <CrownSign at={[50, 81]} width={12} height={5} fill={rainbow} {...line(0.6)} />
          <Lettering at={[50, 85]} size={6} fill="white" {...line(0.35)}>
            9
          </Lettering>
        </g>
      </Body>
    </g>
  );
}

/**
 * Shared by the stars on the chest and the sparkles on the shoes.
 */
const YELLOW = "#fde047";

/** Place, size and colour of each star on the chest, and how its opacity runs: from, to, seconds. */
const STARS = [
  ["★", 43, 76, 4, YELLOW, 0.6, 1, 2],
  ["✦", 38, 72, 2.5, "white", 0.4, 1, 1.8],
  ["✦", 57, 73, 3, YELLOW, 1, 0.4, 2.2],
  ["✦", 62, 78, 2.5, "white", 0.5, 1, 1.6],
  ["✦", 48, 82, 2, YELLOW, 0.7, 1, 2.4],
  ["★", 55, 80, 3, "white", 0.5, 1, 2],
  ["✦", 40, 86, 2.5, YELLOW, 1, 0.5, 1.9],
  ["✦", 60, 86, 2, "white", 0.6, 1, 2.1],
] as const;

/** One for each side: the left one grows bright while the right one fades. */
const Sparkle = ({ x, y, size, fill }: { x: number; y: number; size: number; fill: string }) => (
  <Glyph sign="✦" at={[x, y]} size={size} fill={fill}>
    <Pulse of="opacity" between={x < 50 ? [0.5, 1] : [1, 0.5]} seconds={1.5} />
  </Glyph>
);

/**
 * The sleeves' sparkles get x 32 and 68 from the body, and those on the shoes stand at 43 and 57,
 * so on both pairs the left one starts at half opacity and the right one at full. The stars are
 * keyed by x, so no two rows of `STARS` may share one. The first row alone gets a white outline,
 * so the order of the rows matters.
 */
export function SparkleHoodie(figure: OutfitProps) {
  const paint = usePaint();
  return (
    <g>
      <Gradient name="sparkleGradient" to="diagonal" stops={["#1e3a8a", "#5b21b6", "#1e1b4b"]} />
      <RadialGradient name="starSparkle" stops={["#ffffff", "#fde047cc"]} />
      <Body
        {...figure}
        cloth={paint("sparkleGradient")}
        trousers="#1e1b4b"
        shoes="#5b21b6"
        onSleeve={(x) => <Sparkle x={x} y={78} size={4} fill={paint("starSparkle")} />}
        onShoes={
          <>
            <Sparkle x={43} y={103} size={2} fill={YELLOW} />
            <Sparkle x={57} y={103} size={2} fill={YELLOW} />
          </>
        }
      >
        <path d="M38 67Q50 64 62 67" {...open(PART)} />
        <path d="M47 67V73M53 67V73" {...open(0.8, "#f0f0f0")} opacity={0.7} />
        <g fill="#f0f0f0" {...line(0.5)}>
          <circle cx={47} cy={73} r={1} />
          <circle cx={53} cy={73} r={1} />
        </g>
        {STARS.map(([sign, x, y, size, color, from, to, seconds], i) => (
          <Glyph
            key={x}
            sign={sign}
            at={[x, y]}
            size={size}
            fill={color}
            {...(i === 0 && line(0.3, "white"))}
          >
            <Pulse of="opacity" between={[from, to]} seconds={seconds} />
          </Glyph>
        ))}
      </Body>
    </g>
  );
}
