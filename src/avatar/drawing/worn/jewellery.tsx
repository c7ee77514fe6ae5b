/*
 * Draws earrings, a hair bow and a gold chain. Depth comes from stacking strokes and fills of
 * different tones, so the order of the shapes matters.
 */
import { FINE, line, open, PART, soft } from "../kit/lines";
import { Lettering, Mirrored } from "../kit/signs";

/**
 * The two sit at equal distances from the middle, x=50, so they have to be moved in opposite
 * directions.
 */
export const EarringsLayer = () => (
  <g fill="#ffd700" {...line(PART)}>
    <circle cx={20} cy={48} r={2.5} />
    <circle cx={80} cy={48} r={2.5} />
  </g>
);

/** A hair bow, in the colour of the hair. */
export const BowLayer = ({ color }: { color: string }) => (
  <g fill={color} {...line(PART)}>
    <Mirrored>
      <path d="M49 18Q43 11.5 33 13.5Q28.5 18 33 22.5Q43 24.5 49 18Z" />
      <path d="M45.5 17.4L40 16.2M45.5 18.8L40 20" {...soft(FINE)} />
    </Mirrored>
    <circle cx={50} cy={18} r={3} />
  </g>
);

const GOLD = "#fbbf24";
const LIGHT_GOLD = "#fcd34d";
const DARK_GOLD = "#d97706";

/**
 * The same curve is stroked 4.7 wide in dark gold and 3.5 wide in gold, leaving a rim of 0.6 on
 * either side; dashes repeating after 0.5 + 2.6 = 3.1 units suggest links. The curve is lowest at
 * y=76, where the small loop starts. It ends at 79, just inside the coin, whose top is at 84 - 5.5
 * = 78.5.
 */
export const GoldChainLayer = () => (
  <g>
    <path d="M35 70Q50 82 65 70" {...soft(4.7, DARK_GOLD)} />
    <path d="M35 70Q50 82 65 70" {...soft(3.5, GOLD)} />
    <path d="M35 70Q50 82 65 70" {...open(3.5, DARK_GOLD)} strokeDasharray="0.5 2.6" opacity={0.5} />
    <path d="M35.6 69.2Q50 80.6 64.4 69.2" {...soft(0.8, LIGHT_GOLD)} opacity={0.7} />
    <path d="M34.6 71.2Q50 83.6 65.4 71.2" {...soft(0.8, DARK_GOLD)} opacity={0.5} />
    <g fill={LIGHT_GOLD}>
      <circle cx={40} cy={72} r={1.2} />
      <circle cx={50} cy={75} r={1.2} />
      <circle cx={60} cy={72} r={1.2} />
    </g>
    <rect x={48.5} y={76} width={3} height={3} rx={0.8} fill={GOLD} {...line(0.6, DARK_GOLD)} />
    <circle cx={50} cy={84} r={5.5} fill={GOLD} {...line(FINE, DARK_GOLD)} />
    <circle cx={50} cy={84} r={3.5} fill={LIGHT_GOLD} />
    <Lettering at={[50, 87]} size={6} fill={DARK_GOLD}>
      $
    </Lettering>
    <path d="M52.6 80.2Q53.6 80.8 54 81.8" {...soft(0.8, "white")} />
    <circle cx={54.3} cy={83.6} r={0.4} fill="white" />
  </g>
);
