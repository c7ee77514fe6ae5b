/*
 * Draws two sweaters with a dinosaur of squares on the chest, one still and one that runs through
 * the rainbow and pulses. Both hand their measures to the same dinosaur, which lays out its parts
 * twice: a copy with a thick outline, then the coloured copy on top. Movement reaches a part only
 * through an optional callback, so the still sweater needs no case of its own.
 */
import type { ReactNode } from "react";
import { Collar, ShineMarks } from "../kit/clothes";
import { Rainbow, RAINBOW_OF_FIVE, useDefinitionId, usePaint } from "../kit/definitions";
import { line } from "../kit/lines";
import { Pulse } from "../kit/motion";
import { Body, type OutfitProps } from "./Body";

interface DinoProps {
  left: number;
  square: number;
  fill: string;
  /**
   * The under copy takes this width doubled. With 0.5 its stroke is 1 wide and reaches 0.5 beyond
   * the squares, while the faint upper stroke reaches 0.25, so a dark rim stays visible.
   */
  outline: number;
  /**
   * The y of the spikes' tips. It has to be smaller than `BACK`, or the spikes would point down.
   */
  spikeTop: number;
  /**
   * `at` holds the left edge of each foot, which is also its key, so no two may be equal.
   */
  feet: { size: number; at: readonly [number, number] };
  filter?: string;
  /** The movement of the part with this place in its row. */
  pulse?: (place: number, dimmest: number) => ReactNode;
  /** The eye. */
  children: ReactNode;
}

/**
 * The y on which spikes and head stand and where the body's row begins; the feet start one square
 * below.
 */
const BACK = 74;

/** Spikes, feet, body and head: squares, the head on the left half of the back. */
const DinoParts = ({ left, square, spikeTop, feet, pulse }: Omit<DinoProps, "children">) => {
  const row = (count: number, y: number, dimmest: number) =>
    Array.from({ length: count }, (_, i) => (
      <rect key={i} x={left + i * square} y={y} width={square} height={square}>
        {pulse?.(i, dimmest)}
      </rect>
    ));
  return (
    <>
      {[2, 3].map((place) => {
        // Left edge of the third and fourth column: with `left` 44 and `square` 3 the tips stand
        // at 50 and 53. The first spike is partly hidden by the head, which ends at 50 and is
        // painted later.
        const tip = left + place * square;
        return (
          <path
            key={place}
            d={`M${tip - square * 0.6} ${BACK}L${tip} ${spikeTop}L${tip + square * 0.75} ${BACK}Z`}
          >
            {pulse?.(place, 0.8)}
          </path>
        );
      })}
      {feet.at.map((x, i) => (
        <rect key={x} x={x} y={BACK + square} width={feet.size} height={feet.size}>
          {pulse?.(i, 0.9)}
        </rect>
      ))}
      {row(4, BACK, 0.8)}
      {row(2, BACK - square, 0.9)}
    </>
  );
};

/** A dinosaur of squares that looks to the left. Its outer edge is drawn darker than the joints between squares. */
const PixelDino = ({ children, pulse, ...dino }: DinoProps) => (
  <g>
    <g {...line(dino.outline * 2)}>
      <DinoParts {...dino} />
    </g>
    <g fill={dino.fill} filter={dino.filter} {...line(dino.outline)} strokeOpacity={0.3}>
      <DinoParts {...dino} pulse={pulse} />
      {children}
    </g>
  </g>
);

export const DinoSweater = (figure: OutfitProps) => (
  <Body {...figure} cloth="#7cb342" trousers="#5d4037" shoes="#8bc34a" onShoes={<ShineMarks opacity={0.7} />}>
    <Collar fill="#689f38" />
    <PixelDino
      left={44}
      square={3}
      fill="#8bc34a"
      outline={0.5}
      spikeTop={69}
      feet={{ size: 2, at: [45, 50] }}
    >
      <circle cx={46} cy={72} r={0.5} fill="black" stroke="none" />
    </PixelDino>
  </Body>
);

/**
 * Even places start dim and odd ones bright, so neighbouring squares take turns. The blur lies on
 * the coloured copy and the eye; the copy beneath stays sharp and still.
 */
export function RainbowDinoSweater(figure: OutfitProps) {
  const paint = usePaint();
  const idOf = useDefinitionId();
  const rainbow = paint("brixDinoGradient");
  return (
    <g>
      <Rainbow name="brixDinoGradient" starts={RAINBOW_OF_FIVE} seconds={3} />
      <filter id={idOf("dinoPulse")}>
        <feGaussianBlur stdDeviation={0.5}>
          <Pulse of="stdDeviation" between={[0.5, 1.5]} seconds={2} />
        </feGaussianBlur>
      </filter>
      <Body
        {...figure}
        cloth={rainbow}
        trousers="#2c3e50"
        shoes={rainbow}
        onShoes={
          <g opacity={0.9}>
            <Pulse of="opacity" between={[0.7, 1]} seconds={2} />
            <ShineMarks opacity={1} />
          </g>
        }
      >
        <Collar fill={rainbow} opacity={0.7} />
        <PixelDino
          filter={paint("dinoPulse")}
          left={42}
          square={4}
          fill={rainbow}
          outline={0.8}
          spikeTop={67}
          feet={{ size: 3, at: [43, 50] }}
          pulse={(place, dimmest) => (
            <Pulse of="opacity" between={place % 2 === 0 ? [dimmest, 1] : [1, dimmest]} seconds={1.5} />
          )}
        >
          <circle cx={45} cy={72} r={1} fill="white" {...line(0.3)}>
            <Pulse of="r" between={[1, 1.3]} seconds={1.5} />
          </circle>
        </PixelDino>
      </Body>
    </g>
  );
}
