/*
 * Dresses the shared Body in two patterned sweaters by passing it colours, a drawing for the
 * sleeves, one for the shoes, and the decoration of the chest as children. The sleeve drawing is a
 * function of x, so the pattern follows whatever position Body hands over. Children are painted in
 * the order they are listed, which is why the base of each decoration precedes its lights.
 */
import { Collar, ShineMark } from "../kit/clothes";
import { Glow, usePaint } from "../kit/definitions";
import { FINE, line } from "../kit/lines";
import { Pulse, Turn } from "../kit/motion";
import { Glyph, YinYang } from "../kit/signs";
import { Body, type OutfitProps } from "./Body";

/**
 * The name given to Glow and the one given to paint must stay equal, because the filter is found
 * by it. The sign turns through a full 360 degrees, so the end of one round looks the same as the
 * start of the next.
 */
export function YinYangSweater(figure: OutfitProps) {
  const paint = usePaint();
  return (
    <Body
      {...figure}
      cloth="#2c2c2c"
      trousers="#4a4a4a"
      shoes={["#1a1a1a", "#ffffff"]}
      onSleeve={(x) => <YinYang at={[x, 77]} radius={2} head="white" dot={0.35} outline={0.4} />}
      onShoes={
        <>
          <ShineMark shoe="left" opacity={0.8} />
          <ShineMark shoe="right" opacity={0.8} fill="black" />
        </>
      }
    >
      <Collar fill="#1a1a1a" />
      <Glow name="yinyangGlow" blur={1} />
      <g filter={paint("yinyangGlow")}>
        <YinYang at={[50, 78]} radius={7} head="white" dot={1.2} outline={FINE}>
          <Turn degrees={[0, 360]} seconds={8} />
        </YinYang>
      </g>
    </Body>
  );
}

const GREEN = "#165b33";
/**
 * Colours the star and two of the three baubles; the third has the red of the cloth.
 */
const GOLD = "#FFD700";

/**
 * The tree is three overlapping triangles in one path, 10 wide at y 81, 8 at y 78 and 6 at y 76.
 * Snowflakes come in pairs with their limits swapped: while the one at x 40 goes from 0.6 to 1,
 * the one at x 60 goes from 1 to 0.6. The baubles use x as their key, so no two may share it.
 */
export const ChristmasSweater = (figure: OutfitProps) => (
  <Body
    {...figure}
    cloth="#c41e3a"
    trousers="#1e4d2b"
    shoes="#c41e3a"
    onSleeve={(x) => <Glyph sign="❄" at={[x, 78]} size={4} fill="white" />}
    onShoes={
      <g fill="white" opacity={0.9}>
        <rect x={38} y={98} width={10} height={1.5} />
        <rect x={52} y={98} width={10} height={1.5} />
      </g>
    }
  >
    <path d="M34 70h32v1.5h-32zM34 85h32v1.5h-32z" fill="white" opacity={0.9} />
    <rect x={49} y={81} width={2} height={2} fill="#8B4513" {...line(0.4)} />
    <path d="M45 81H55L50 77ZM46 78H54L50 75ZM47 76H53L50 73Z" fill={GREEN} {...line(0.5)} />
    <Glyph sign="★" at={[50, 74]} size={3} fill={GOLD} {...line(0.2)}>
      <Pulse of="opacity" between={[0.7, 1]} seconds={1.5} />
    </Glyph>
    {(
      [
        [48.5, 77, GOLD, 0.8, 1],
        [51.5, 78, "#c41e3a", 1, 0.8],
        [50, 79.5, GOLD, 0.8, 1],
      ] as const
    ).map(([x, y, color, from, to]) => (
      <circle key={x} cx={x} cy={y} r={0.6} fill={color}>
        <Pulse of="opacity" between={[from, to]} seconds={2} />
      </circle>
    ))}
    {(
      [
        [40, 73, 0.6, 1, 2.5],
        [60, 73, 1, 0.6, 2.5],
        [38, 87, 0.7, 1, 2],
        [62, 87, 1, 0.7, 2],
      ] as const
    ).map(([x, y, from, to, seconds]) => (
      <g key={`${x} ${y}`}>
        <Pulse of="opacity" between={[from, to]} seconds={seconds} />
        <Glyph sign="❄" at={[x, y]} size={3} fill="white" />
      </g>
    ))}
    <Collar fill="white" opacity={0.8} />
  </Body>
);
