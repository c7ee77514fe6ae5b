import type { ReactNode } from "react";
import { classNames } from "#/ui/classNames";

interface ToolbarButtonProps {
  title: string;
  onClick: () => void;
  active?: boolean;
  children: ReactNode;
}

/** Pressing it leaves the text its focus and its selection, so that a format meets the selected words. */
export function ToolbarButton({ title, onClick, active = false, children }: ToolbarButtonProps) {
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      onMouseDown={(event) => event.preventDefault()}
      onClick={onClick}
      className={classNames(
        "grid h-11 min-w-11 shrink-0 place-items-center rounded-small text-label font-semibold transition-colors duration-150 focus-visible:-outline-offset-2 md:h-9 md:min-w-9",
        active
          ? "bg-accent text-on-accent"
          : "text-text-secondary hover:bg-accent-muted hover:text-text-primary",
      )}
    >
      {children}
    </button>
  );
}
