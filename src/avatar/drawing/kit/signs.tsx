import type { ReactNode, SVGProps } from "react";
import { BLACK, line, type Point } from "./lines";

type Shape = Omit<SVGProps<SVGPathElement>, "d" | "radius" | "width" | "height">;

/** Draws its children and their mirror image. */
export const Mirrored = ({ about = 50, children }: { about?: number; children: ReactNode }) => (
  <>
    {children}
    <g transform={`translate(${2 * about} 0) scale(-1 1)`}>{children}</g>
  </>
);

const round = (value: number) => Math.round(value * 100) / 100;

/** A star with its first point up. `waist` is how far its inner corners lie out, from 0 to 1. */
export function starPath([x, y]: Point, radius: number, points = 5, waist = 0.45): string {
  const corners = Array.from({ length: points * 2 }, (_, i) => {
    const angle = (i * Math.PI) / points;
    const reach = i % 2 === 0 ? radius : radius * waist;
    return `${round(x + reach * Math.sin(angle))} ${round(y - reach * Math.cos(angle))}`;
  });
  return `M${corners.join("L")}Z`;
}

/**
 * "★", "✦" and "❄" as shapes: typefaces draw them each in their own way, or as coloured pictures. Placed like
 * letters: `at` is the middle of the baseline, `size` the size of the type.
 */
export const Glyph = ({
  sign,
  at: [x, y],
  size,
  ...shape
}: Shape & { sign: "★" | "✦" | "❄"; at: Point; size: number }) => {
  const middle: Point = [x, y - size * 0.36];
  if (sign === "★") return <path d={starPath(middle, size * 0.48)} {...shape} />;
  if (sign === "✦") return <path d={starPath(middle, size * 0.46, 4, 0.3)} {...shape} />;
  return <Snowflake middle={middle} radius={size * 0.42} {...shape} />;
};

function Snowflake({ middle: [x, y], radius, fill, ...shape }: Shape & { middle: Point; radius: number }) {
  const arm = `M0 0V${-radius}M${-radius * 0.32} ${-radius * 0.95}L0 ${-radius * 0.6}L${radius * 0.32} ${-radius * 0.95}`;
  return (
    <g transform={`translate(${x} ${y})`}>
      {[0, 60, 120, 180, 240, 300].map((angle) => (
        <path
          key={angle}
          d={arm}
          transform={`rotate(${angle})`}
          {...shape}
          fill="none"
          stroke={fill}
          strokeWidth={radius * 0.2}
          strokeLinecap="round"
        />
      ))}
    </g>
  );
}

/** Bold letters, their middle on `at`, which lies on the baseline. */
export const Lettering = ({
  at: [x, y],
  size,
  font = "Arial, sans-serif",
  children,
  ...text
}: SVGProps<SVGTextElement> & { at: Point; size: number; font?: string }) => (
  <text x={x} y={y} fontSize={size} fontFamily={font} fontWeight="bold" textAnchor="middle" {...text}>
    {children}
  </text>
);

/** Black on the left, white on the right; `head` is the colour of the upper of the two round heads. */
export function YinYang({
  at: [x, y],
  radius: r,
  head,
  dot,
  outline,
  children,
}: {
  at: Point;
  radius: number;
  head: "black" | "white";
  dot: number;
  outline: number;
  /** Loops, which turn the sign about its middle. */
  children?: ReactNode;
}) {
  const [upper, lower] = head === "black" ? [0, 1] : [1, 0];
  const half = r / 2;
  const arcs = `A${half} ${half} 0 0 ${lower} 0 0A${half} ${half} 0 0 ${upper} 0 ${-r}`;
  return (
    <g transform={`translate(${x} ${y})`}>
      <g>
        {children}
        <circle r={r} fill="white" {...line(outline)} />
        <path d={`M0 ${-r}A${r} ${r} 0 0 0 0 ${r}${arcs}Z`} fill={BLACK} />
        <circle cy={-half} r={dot} fill={head === "black" ? "white" : BLACK} />
        <circle cy={half} r={dot} fill={head === "black" ? BLACK : "white"} />
      </g>
    </g>
  );
}

/** A crown with three points. `at` is the middle of its foot. */
export const CrownSign = ({
  at: [x, y],
  width,
  height,
  ...shape
}: Shape & { at: Point; width: number; height: number }) => {
  const half = width / 2;
  const corners = [
    [-half, 0],
    [-half, -height * 0.85],
    [-half * 0.45, -height * 0.42],
    [0, -height],
    [half * 0.45, -height * 0.42],
    [half, -height * 0.85],
    [half, 0],
  ] as const;
  return <path d={`M${corners.map(([dx, dy]) => `${x + dx} ${y + dy}`).join("L")}Z`} {...shape} />;
};

/** Round petals about a round middle. */
export const Flower = ({
  at: [x, y],
  petals,
  petal,
  middle,
  color,
  middleColor = "#fbbf24",
}: {
  at: Point;
  petals: number;
  /** Radius of a petal. */
  petal: number;
  middle: number;
  color: string;
  middleColor?: string;
}) => (
  <g transform={`translate(${x} ${y})`}>
    {Array.from({ length: petals }, (_, i) => (
      <circle
        key={i}
        cy={-(middle + petal * 0.55)}
        r={petal}
        fill={color}
        transform={`rotate(${(i * 360) / petals})`}
      />
    ))}
    <circle r={middle} fill={middleColor} />
  </g>
);
