/*
 * Draws knitted tops on the shared body: patterns are laid on the torso as its children and on
 * each sleeve through a callback that gets the sleeve's middle. Sleeve patterns turn with the arm,
 * and the hand is painted over them.
 */
import { CollarBand } from "../kit/clothes";
import { FINE, line, open } from "../kit/lines";
import { Loop } from "../kit/motion";
import { Flower } from "../kit/signs";
import { Body, type OutfitProps } from "./Body";

/**
 * Spread whole into `CollarBand`, so the keys have to match its props.
 */
const WOOL = { fill: "#e8d5bc", outline: "#d6bfa3" };

export const CozySweater = (figure: OutfitProps) => (
  <Body
    {...figure}
    cloth="#f5e6d3"
    outline={WOOL.outline}
    trousers="#92400e"
    shoes="#78350f"
    onSleeve={(x) => (
      <rect x={x - 4} y={82} width={8} height={3} rx={1.5} fill={WOOL.fill} {...line(0.8, WOOL.outline)} />
    )}
  >
    <CollarBand {...WOOL} />
    <path
      d="M36 74L40 71L44 74L48 71L52 74L56 71L60 74L64 71M36 81L40 78L44 81L48 78L52 81L56 78L60 81L64 78"
      {...open(1.2, WOOL.outline)}
    />
  </Body>
);

/**
 * The stripes stop at the inner edge of the outlines: 0.75 inside each sleeve, half of its 1.5
 * line, and 1 inside the torso, half of its 2.
 */
export const StripedPullover = (figure: OutfitProps) => (
  <Body
    {...figure}
    cloth="#1e3a5f"
    outline="#0f2744"
    trousers="#e8d5bc"
    shoes={["#1e3a5f", "white"]}
    onSleeve={(x) => (
      <path d={`M${x - 3.25} 74h6.5v2.5h-6.5zm0 5h6.5v2.5h-6.5z`} fill="white" opacity={0.9} />
    )}
  >
    <path d="M34 71h32v3h-32zm0 6h32v3h-32zm0 6h32v3h-32z" fill="white" opacity={0.9} />
    <CollarBand fill="#0f2744" />
  </Body>
);

const PINK = "#f9a8d4";

/**
 * The falling petal jumps from y 87 back to 70 while its opacity is 0. That holds only as long as
 * its three loops share one period.
 */
export const SakuraCardigan = (figure: OutfitProps) => (
  <Body {...figure} cloth="#fdf2f8" outline={PINK} trousers="#9d174d" shoes="#fdf2f8">
    <path d="M50 68V88" {...open(FINE, PINK)} />
    {[73, 79, 85].map((y) => (
      <circle key={y} cx={50} cy={y} r={0.9} fill="#ec4899" />
    ))}
    <Flower at={[41.6, 73]} petals={4} petal={1.1} middle={0.7} color={PINK} />
    <Flower at={[59.4, 81]} petals={4} petal={1} middle={0.65} color={PINK} />
    <circle cx={55} cy={70} r={0.8} fill="#fbcfe8" opacity={0}>
      <Loop of="cy" values={[70, 87]} seconds={4.5} />
      <Loop of="cx" values={[55, 53, 56, 54]} seconds={4.5} />
      <Loop of="opacity" values={[0, 1, 1, 0]} seconds={4.5} />
    </circle>
  </Body>
);
