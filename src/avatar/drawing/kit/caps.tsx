import type { ReactNode } from "react";
import { FINE, line, MAIN, open, PART, type Point, soft } from "./lines";

interface Cloth {
  fill: string;
  outline: string;
}

/**
 * What all caps, hoods and beanies share: a dome that covers the head's corners, with its crown in a lighter
 * tone. Bands, brims and ears come over it (children), ears that stand behind it before it.
 */
export function CapShell({
  fill,
  outline,
  top = 5,
  foot = 28,
  left = 15,
  outlineWidth = MAIN,
  children,
}: Cloth & {
  top?: number;
  foot?: number;
  /** The left end of the foot; the right one lies opposite. */
  left?: number;
  outlineWidth?: number;
  children?: ReactNode;
}) {
  const right = 100 - left;
  const crown = `M${left + 4.5} ${foot}C${left + 4.5} ${top + 9} 31 ${top + 2.5} 52 ${top + 2.5}C73 ${top + 2.5} ${right - 2.5} ${top + 9} ${right - 2.5} ${foot}Z`;
  return (
    <g>
      <path
        d={`M${left} ${foot}C${left} ${top + 5} 25 ${top} 50 ${top}C75 ${top} ${right} ${top + 5} ${right} ${foot}Z`}
        fill={fill}
        {...line(outlineWidth, outline)}
      />
      <path d={crown} fill="white" opacity={0.1} />
      {children}
    </g>
  );
}

/** The band or cuff around a cap's foot. */
export const CapBand = ({
  fill,
  outline,
  from,
  to,
  left = 15,
  round = 2.5,
  outlineWidth = PART,
}: Cloth & { from: number; to: number; left?: number; round?: number; outlineWidth?: number }) => (
  <rect
    x={left}
    y={from}
    width={100 - 2 * left}
    height={to - from}
    rx={round}
    fill={fill}
    {...line(outlineWidth, outline)}
  />
);

/** A brim that lies over the forehead. */
export const FrontBrim = ({ fill, outline }: Cloth) => (
  <path
    d="M15 26H85Q88.5 26.5 88 30Q87 34.5 82 33.4Q50 27.6 18 33.4Q13 34.5 12 30Q11.5 26.5 15 26Z"
    fill={fill}
    {...line(PART, outline)}
  />
);

/** A flat brim that sticks out to one side, 30 long. */
export const SideBrim = ({ side, fill, outline }: Cloth & { side: "left" | "right" }) => (
  <path
    d="M84 24.5H107Q115 24.5 115 28Q115 31 107 31H84Z"
    transform={side === "left" ? "translate(100 0) scale(-1 1)" : undefined}
    fill={fill}
    {...line(PART, outline)}
  />
);

export const CapButton = ({
  fill,
  outline,
  at: [x, y] = [50, 7],
  radius = 2,
}: Cloth & { at?: Point; radius?: number }) => (
  <circle cx={x} cy={y} r={radius} fill={fill} {...line(FINE, outline)} />
);

/** Seams run from the button down to the band; those at the sides are faint. */
export const CapSeams = ({ color, middle = true }: { color: string; middle?: boolean }) => (
  <g>
    {middle && <path d="M50 6V26" {...open(FINE, color)} />}
    <path d="M43 7Q33 12 32 26M57 7Q67 12 68 26" {...soft(FINE, color)} opacity={0.4} />
  </g>
);
