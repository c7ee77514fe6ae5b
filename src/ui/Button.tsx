import type { ComponentProps } from "react";
import { classNames } from "./classNames";

const LOOKS = {
  /** The one main action of a view. */
  main: "bg-accent text-on-accent forced-colors:border hover:bg-accent-hover hover:text-text-inverse",
  quiet: "border border-line text-text-secondary hover:text-text-primary hover:bg-accent-muted",
  plain: "text-text-secondary hover:text-text-primary",
  danger: "bg-danger-fill text-white forced-colors:border hover:brightness-110",
};

const SHAPES = {
  wide: "min-h-11 px-5 py-2 rounded-control",
  /** For a single icon; give it an `aria-label`. */
  round: "size-11 rounded-full",
};

interface ButtonProps extends ComponentProps<"button"> {
  look?: keyof typeof LOOKS;
  shape?: keyof typeof SHAPES;
}

export function Button({ look = "main", shape = "wide", className, ...props }: ButtonProps) {
  return (
    <button
      type="button"
      // The second half of a double press that began elsewhere doesn't count here.
      data-deliberate={look === "danger" ? "" : undefined}
      {...props}
      className={classNames(
        "inline-flex max-w-full shrink-0 items-center justify-center gap-2 font-semibold wrap-anywhere hyphens-auto transition duration-150",
        "active:scale-[0.98] disabled:pointer-events-none disabled:opacity-50",
        LOOKS[look],
        SHAPES[shape],
        className,
      )}
    />
  );
}
