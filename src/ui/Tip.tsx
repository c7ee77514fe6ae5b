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
  children: ReactNode;
}

/** A word above a control while the pointer, or the keyboard's focus, is on it. */
export function Tip({ text, place = "middle", children }: TipProps) {
  return (
    <span className="group/tip relative inline-flex">
      {children}
      <span
        aria-hidden="true"
        className={classNames(
          "pointer-events-none invisible absolute bottom-full z-10 mb-1.5 rounded-small bg-text-primary px-2 py-1 text-small font-semibold whitespace-nowrap text-text-inverse opacity-0 transition duration-150",
          "group-hover/tip:visible group-hover/tip:opacity-100 group-has-focus-visible/tip:visible group-has-focus-visible/tip:opacity-100",
          PLACES[place],
        )}
      >
        {text}
      </span>
    </span>
  );
}
