import type { ReactNode } from "react";
import { classNames } from "./classNames";

const PLACES = {
  left: "left-0",
  middle: "left-1/2 -translate-x-1/2",
  right: "right-0",
};

interface TipProps {
  /** What the control's own name says already, for the eye. */
  text: string;
  /** The side on which the tip lines up with its control, so that it stays inside the sidebar. */
  place?: keyof typeof PLACES;
  /** For a control at the window's top. */
  isBelow?: boolean;
  children: ReactNode;
}

/** A word above (or below) a control while the pointer, or the keyboard's focus, is on it. */
export function Tip({ text, place = "middle", isBelow = false, children }: TipProps) {
  return (
    <span className="group/tip relative inline-flex">
      {children}
      <span
        aria-hidden="true"
        className={classNames(
          "pointer-events-none invisible absolute z-10 rounded-small bg-text-primary px-2 py-1 text-small font-semibold whitespace-nowrap text-text-inverse opacity-0 transition duration-150",
          "group-hover/tip:visible group-hover/tip:opacity-100 group-has-focus-visible/tip:visible group-has-focus-visible/tip:opacity-100",
          // What the control has opened stands in its place.
          "group-has-[[aria-expanded=true]]/tip:hidden",
          PLACES[place],
          isBelow ? "top-full mt-1.5" : "bottom-full mb-1.5",
        )}
      >
        {text}
      </span>
    </span>
  );
}
