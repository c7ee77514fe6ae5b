import type { ComponentProps } from "react";
import { classNames } from "#/ui/classNames";

export interface HandlePlace {
  x: number;
  y: number;
}

/** A small round control on a corner of something in the text. It is easier to hit than it looks. */
export function RoundHandle({ at, className, ...props }: ComponentProps<"button"> & { at: HandlePlace }) {
  return (
    <button
      type="button"
      // It has come up under the finger that chose what it stands on.
      data-deliberate=""
      {...props}
      style={{ left: at.x, top: at.y }}
      className={classNames(
        "absolute z-60 grid size-7.5 -translate-1/2 place-items-center rounded-full text-white shadow-float after:absolute after:-inset-2",
        className,
      )}
    />
  );
}
