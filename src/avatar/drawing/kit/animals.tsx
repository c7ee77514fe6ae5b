import type { ReactNode } from "react";
import { FINE, line, open, type Point, soft } from "./lines";

/** Outlines of the animals whose fur has no outline of its own: a deep tone of the fur, never black. */
export const FUR_LINES = {
  owl: "#5b2a08",
  turtle: "#14532d",
  butterfly: "#6b21a8",
  hedgehog: "#451a03",
  penguin: "#0b1220",
  hamster: "#b45309",
  koala: "#6b7280",
  redPanda: "#7c2d12",
  snowFox: "#9d98a8",
};

/** Moves a small animal, drawn around (0, 0), to its place. */
export const Placed = ({
  at: [x, y],
  scale,
  children,
}: {
  at: Point;
  scale?: number;
  children: ReactNode;
}) => <g transform={`translate(${x} ${y})${scale ? ` scale(${scale})` : ""}`}>{children}</g>;

/** A dark eye with its glint up and to the right. */
export const AnimalEye = ({
  at: [x, y],
  radius = 1,
  color = "#1f2937",
}: {
  at: Point;
  radius?: number;
  color?: string;
}) => (
  <g>
    <circle cx={x} cy={y} r={radius} fill={color} />
    <circle cx={x + radius * 0.35} cy={y - radius * 0.35} r={radius * 0.38} fill="white" />
  </g>
);

/** The light part around an animal's mouth, with nose and smile. */
export const Muzzle = ({
  at: [x, y],
  width,
  fill,
  nose = "#1f2937",
}: {
  at: Point;
  width: number;
  fill: string;
  nose?: string;
}) => {
  const unit = width / 10;
  return (
    <g transform={`translate(${x} ${y}) scale(${unit})`}>
      <ellipse rx={5} ry={3.6} fill={fill} />
      <path d="M-2.2 1.2Q-1.1 2.6 0 1.2Q1.1 2.6 2.2 1.2M0 -0.8V1.2" {...soft(0.7, nose)} />
      <path d="M-1.5 -1.9H1.5Q1.9 -1.5 0 -0.2Q-1.9 -1.5 -1.5 -1.9Z" fill={nose} {...line(0.5, nose)} />
    </g>
  );
};

/** An ear that stands on `at`. `tilt` leans it, to the right when positive. */
export const Ear = ({
  at: [x, y],
  width,
  height,
  fill,
  outline,
  inside,
  tilt = 0,
  shape = "pointed",
  outlineWidth = FINE,
  children,
}: {
  at: Point;
  width: number;
  height: number;
  fill: string;
  outline: string;
  inside?: string;
  tilt?: number;
  shape?: "pointed" | "round";
  outlineWidth?: number;
  /** Loops that move the ear about its foot. */
  children?: ReactNode;
}) => {
  const half = width / 2;
  const ear =
    shape === "round"
      ? `M${-half} ${-height * 0.35}A${half} ${height / 2} 0 1 1 ${half} ${-height * 0.35}Q${half * 0.7} 0 0 0Q${-half * 0.7} 0 ${-half} ${-height * 0.35}Z`
      : `M${-half} 0Q${-half * 0.75} ${-height * 0.6} ${-half * 0.12} ${-height}Q0 ${-height * 1.06} ${half * 0.12} ${-height}Q${half * 0.75} ${-height * 0.6} ${half} 0Z`;
  return (
    <g transform={`translate(${x} ${y}) rotate(${tilt})`}>
      {children}
      <path d={ear} fill={fill} {...line(outlineWidth, outline)} />
      {inside && <path d={ear} fill={inside} transform={`translate(0 ${-height * 0.14}) scale(0.55 0.62)`} />}
    </g>
  );
};

/** A small round paw with two toe lines. */
export const Paw = ({
  at: [x, y],
  width,
  fill,
  outline,
}: {
  at: Point;
  width: number;
  fill: string;
  outline: string;
}) => (
  <g transform={`translate(${x} ${y}) scale(${width / 10})`}>
    <ellipse rx={5} ry={3.4} fill={fill} {...line(12 / width, outline)} />
    <path d="M-1.5 1V2.9M1.5 1V2.9" {...soft(9 / width, outline)} />
  </g>
);

/** A round tail along the line `d`. */
export const Tail = ({
  d,
  width,
  fill,
  outline,
  outlineWidth = FINE,
  rings,
}: {
  d: string;
  /** Without its outline. */
  width: number;
  fill: string;
  outline: string;
  outlineWidth?: number;
  /** Rings and gaps in turn, in hundredths of its length. */
  rings?: string;
}) => (
  <g>
    <path d={d} {...soft(width + 2 * outlineWidth, outline)} />
    <path d={d} {...soft(width, fill)} />
    {rings && <path d={d} pathLength={100} strokeDasharray={rings} {...open(width, outline)} />}
  </g>
);

/** Two hairs on each side of a muzzle. */
export const Whiskers = ({
  at: [x, y],
  reach,
  color,
  gap = reach * 0.35,
}: {
  at: Point;
  /** How far they end from the middle. */
  reach: number;
  color: string;
  /** How far they begin from the middle. */
  gap?: number;
}) => {
  const rise = reach * 0.14;
  return (
    <path
      d={[-1, 1]
        .flatMap((side) =>
          [-1, 1].map(
            (row) => `M${x + side * gap} ${y + row * rise * 0.5}L${x + side * reach} ${y + row * rise * 1.6}`,
          ),
        )
        .join("")}
      {...soft(0.4, color)}
    />
  );
};
