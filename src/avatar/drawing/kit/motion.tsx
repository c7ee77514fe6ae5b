import type { ReactNode } from "react";
import type { Point } from "./lines";

interface Timing {
  seconds: number;
  /** When it begins; until then the shape shows its own value. */
  from?: number;
  /** Where in the period each value is reached, from 0 to 1; evenly spread when left out. */
  keyTimes?: readonly number[];
}

const timing = ({ seconds, from, keyTimes }: Timing) => ({
  dur: `${seconds}s`,
  begin: from ? `${from}s` : undefined,
  keyTimes: keyTimes?.join(";"),
  repeatCount: "indefinite",
});

/** Runs an attribute of the shape around it through `values`, for ever. End on the first value to come back smoothly. */
export const Loop = ({
  of,
  values,
  ...rest
}: Timing & { of: string; values: readonly (number | string)[] }) => (
  <animate attributeName={of} values={values.join(";")} {...timing(rest)} />
);

/** There and back again: `<Pulse of="opacity" between={[0.3, 1]} seconds={2} />`. */
export const Pulse = ({
  of,
  between: [a, b],
  ...rest
}: Timing & { of: string; between: readonly [number | string, number | string] }) => (
  <Loop of={of} values={[a, b, a]} {...rest} />
);

/** Turns the group around it about a point. */
export const Turn = ({
  degrees,
  about: [x, y] = [0, 0],
  ...rest
}: Timing & { degrees: readonly number[]; about?: Point }) => (
  <animateTransform
    attributeName="transform"
    type="rotate"
    additive="sum"
    values={degrees.map((angle) => `${angle} ${x} ${y}`).join(";")}
    {...timing(rest)}
  />
);

/** Moves the group around it by each offset in turn. */
export const Shift = ({ by, ...rest }: Timing & { by: readonly Point[] }) => (
  <animateTransform
    attributeName="transform"
    type="translate"
    additive="sum"
    values={by.map((offset) => offset.join(" ")).join(";")}
    {...timing(rest)}
  />
);

/** Slants the group around it sideways, about the origin of the frame. */
export const Sway = ({ degrees, ...rest }: Timing & { degrees: readonly number[] }) => (
  <animateTransform
    attributeName="transform"
    type="skewX"
    additive="sum"
    values={degrees.join(";")}
    {...timing(rest)}
  />
);

/** Lets its children grow and shrink about a point; a pair of factors stretches them. */
export const Grow = ({
  factors,
  about: [x, y] = [0, 0],
  children,
  ...rest
}: Timing & { factors: readonly (number | Point)[]; about?: Point; children: ReactNode }) => (
  <g transform={`translate(${x} ${y})`}>
    <g>
      <animateTransform
        attributeName="transform"
        type="scale"
        values={factors.map((factor) => (typeof factor === "number" ? factor : factor.join(" "))).join(";")}
        {...timing(rest)}
      />
      <g transform={`translate(${-x} ${-y})`}>{children}</g>
    </g>
  </g>
);

/** Eyes that vanish for a moment once in each period: put it into their group. */
export const Blink = ({ seconds }: { seconds: number }) => (
  <Loop of="opacity" values={Array.from({ length: 15 }, (_, i) => (i === 4 ? 0 : 1))} seconds={seconds} />
);
