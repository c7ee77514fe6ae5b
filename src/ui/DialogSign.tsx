import type { ReactNode } from "react";
import { classNames } from "./classNames";

/** The sign above the title of a dialog that asks something. */
export function DialogSign({ children, className }: { children: ReactNode; className?: string }) {
  return (
    <span
      aria-hidden="true"
      className={classNames(
        "mx-auto mb-4 grid size-14 place-items-center rounded-full bg-accent-muted font-emoji text-[26px] text-accent-text",
        className,
      )}
    >
      {children}
    </span>
  );
}
