import { createContext, useContext, useState } from "react";
import { Loop } from "./motion";

/**
 * Each picture has its own gradients, filters and clips: shared ones would lose their colour as soon as the
 * picture that defines them is hidden.
 */
export const PictureNumber = createContext(0);

let pictures = 0;
export const useNewPictureNumber = (): number => useState(() => ++pictures)[0];

/** The id of a definition in this picture: `betaLegendGradient-3`. */
export function useDefinitionId(): (name: string) => string {
  const number = useContext(PictureNumber);
  return (name) => `${name}-${number}`;
}

/** For `fill`, `stroke`, `filter` and `clipPath`. */
export function usePaint(): (name: string) => string {
  const idOf = useDefinitionId();
  return (name) => `url(#${idOf(name)})`;
}

const DIRECTIONS = {
  down: { x1: 0, y1: 0, x2: 0, y2: 1 },
  up: { x1: 0, y1: 1, x2: 0, y2: 0 },
  right: { x1: 0, y1: 0, x2: 1, y2: 0 },
  diagonal: { x1: 0, y1: 0, x2: 1, y2: 1 },
};

interface StopProps {
  /** A colour, or a list of colours that this stop runs through. */
  stops: readonly (string | readonly string[])[];
  /** Where the stops lie, from 0 to 1; evenly spread when left out. */
  at?: readonly number[];
  /** The period of stops that run. */
  seconds?: number;
}

const Stops = ({ stops, at, seconds = 4 }: StopProps) =>
  stops.map((stop, i) => {
    const colors = typeof stop === "string" ? [stop] : stop;
    return (
      // Stops never change their places.
      // oxlint-disable-next-line react/no-array-index-key
      <stop key={i} offset={at?.[i] ?? i / (stops.length - 1)} stopColor={colors[0]}>
        {colors.length > 1 && <Loop of="stop-color" values={colors} seconds={seconds} />}
      </stop>
    );
  });

interface GradientProps extends StopProps {
  name: string;
  to: keyof typeof DIRECTIONS;
}

/** Runs across the box of each shape that uses it. A single straight line has no box: draw it as part of a path. */
export function Gradient({ name, to, ...stops }: GradientProps) {
  const idOf = useDefinitionId();
  return (
    <linearGradient id={idOf(name)} {...DIRECTIONS[to]}>
      <Stops {...stops} />
    </linearGradient>
  );
}

/** Runs from the middle of each shape to its rim. */
export function RadialGradient({ name, ...stops }: StopProps & { name: string }) {
  const idOf = useDefinitionId();
  return (
    <radialGradient id={idOf(name)}>
      <Stops {...stops} />
    </radialGradient>
  );
}

const RAINBOW = ["#ff0000", "#ff7700", "#ffff00", "#00ff00", "#0077ff", "#8b00ff"];
type RainbowStart = "red" | "yellow" | "green" | "blue" | "violet";
const STARTS: Record<RainbowStart, number> = { red: 0, yellow: 2, green: 3, blue: 4, violet: 5 };

/** `colors` from the one at `start` once around and back to it: a stop for a gradient that runs. */
export const cycleFrom = (colors: readonly string[], start: number): string[] => [
  ...colors.slice(start),
  ...colors.slice(0, start + 1),
];

export const RAINBOW_OF_FIVE: readonly RainbowStart[] = ["red", "yellow", "green", "blue", "violet"];
export const RAINBOW_OF_THREE: readonly RainbowStart[] = ["red", "blue", "violet"];

/** The rainbow of the legends, in which every stop runs once around all colours in each period. */
export const Rainbow = ({
  starts,
  to = "diagonal",
  ...rest
}: {
  name: string;
  starts: readonly RainbowStart[];
  seconds: number;
  to?: GradientProps["to"];
}) => <Gradient to={to} stops={starts.map((start) => cycleFrom(RAINBOW, STARTS[start]))} {...rest} />;

/** A filter that lays a blur of the shape under the sharp shape. */
export function Glow({ name, blur }: { name: string; blur: number }) {
  const idOf = useDefinitionId();
  return (
    <filter id={idOf(name)} x="-50%" y="-50%" width="200%" height="200%">
      <feGaussianBlur stdDeviation={blur} result="glow" />
      <feMerge>
        <feMergeNode in="glow" />
        <feMergeNode in="SourceGraphic" />
      </feMerge>
    </filter>
  );
}
