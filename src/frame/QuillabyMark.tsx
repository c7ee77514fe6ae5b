import type { ComponentProps } from "react";

interface QuillabyMarkProps extends ComponentProps<"svg"> {
  /** Read out in its place; without it the mark is decoration. */
  label?: string;
}

/** The Q with its quill. The ring takes the colour of the text. */
export function QuillabyMark({ label, ...props }: QuillabyMarkProps) {
  return (
    <svg
      viewBox="0 0 64 64"
      role={label ? "img" : undefined}
      aria-label={label}
      aria-hidden={!label}
      {...props}
    >
      <path
        d="M50.4 37.6A21 21 0 1 0 38 49.8"
        fill="none"
        stroke="currentColor"
        strokeWidth="5.5"
        strokeLinecap="round"
      />
      <path d="M27 27c15 0 29 10 32 32-17-2-32-14-32-32z" fill="#f59e0b" />
      <path d="M33 33 60 60" fill="none" stroke="currentColor" strokeWidth="2.5" strokeLinecap="round" />
    </svg>
  );
}
