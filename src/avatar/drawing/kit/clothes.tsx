/*
 * Small parts for clothes, each drawn at a fixed place on the figure, whose middle is x = 50.
 * Callers choose colours and a few details but no position, so the parts fit only clothes cut to
 * the same neckline and shoes.
 */
import { BLACK, FINE, line, open, PART } from "./lines";

/** The edge of a hood that lies in the neck. `depth` is the height of the curve's control point. */
export const HoodLine = ({ depth, color = BLACK }: { depth: 58 | 60; color?: string }) => (
  <path d={`M40 67Q50 ${depth} 60 67`} {...open(PART, color)} />
);

/**
 * The beads are centred 1 below the strings' ends and have a radius of 1.5, so they cover the open
 * ends at y = 78.
 */
export const Drawstrings = ({ color = BLACK }: { color?: string }) => (
  <g>
    <path d="M47 70V78M53 70V78" {...open(FINE, color)} />
    <circle cx={47} cy={79} r={1.5} fill={color} />
    <circle cx={53} cy={79} r={1.5} fill={color} />
  </g>
);

export const Collar = ({ fill, opacity }: { fill: string; opacity?: number }) => (
  <ellipse cx={50} cy={67} rx={8} ry={2} fill={fill} opacity={opacity} {...line(FINE)} />
);

/**
 * Without an outline the spread adds nothing, and the band sets no stroke of its own.
 */
export const CollarBand = ({ fill, outline }: { fill: string; outline?: string }) => (
  <rect x={41} y={66} width={18} height={3} rx={1.5} fill={fill} {...(outline && line(0.8, outline))} />
);

/** The shine on a shoe. */
export const ShineMark = ({
  shoe,
  opacity,
  fill = "white",
}: {
  /**
   * As seen in the picture. The marks begin at 39 and 53, shifted by 14 and not mirrored: a mirror
   * image about 50 would begin at 57.
   */
  shoe: "left" | "right";
  opacity: number;
  fill?: string;
}) => <rect x={shoe === "left" ? 39 : 53} y={100} width={4} height={1} fill={fill} opacity={opacity} />;

export const ShineMarks = ({ opacity }: { opacity: number }) => (
  <>
    <ShineMark shoe="left" opacity={opacity} />
    <ShineMark shoe="right" opacity={opacity} />
  </>
);
