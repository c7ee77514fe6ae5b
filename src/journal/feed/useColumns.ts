import { useSyncExternalStore } from "react";

/** From these widths of window on, a row of the grid holds one tile more. */
const STEPS = [640, 768, 1024].map((width) => `(min-width: ${width}px)`);
const FEWEST = 5;

function follow(onChange: () => void): () => void {
  const queries = STEPS.map((step) => matchMedia(step));
  for (const query of queries) query.addEventListener("change", onChange);
  return () => {
    for (const query of queries) query.removeEventListener("change", onChange);
  };
}

const count = () => FEWEST + STEPS.filter((step) => matchMedia(step).matches).length;

/** How many tiles lie side by side. */
export const useColumns = (): number => useSyncExternalStore(follow, count);
