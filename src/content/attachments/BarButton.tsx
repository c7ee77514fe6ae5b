import type { ComponentProps } from "react";
import { classNames } from "#/ui/classNames";

interface BarButtonProps extends ComponentProps<"button"> {
  title: string;
  isDimmed?: boolean;
}

/** One control of the attachments bar. A dimmed one can still be pressed: the page may say why it is. */
export function BarButton({ title, isDimmed = false, className, ...props }: BarButtonProps) {
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      aria-disabled={isDimmed}
      {...props}
      className={classNames(
        "flex h-11 min-w-11 shrink-0 items-center justify-center gap-1.5 rounded-full text-label font-semibold text-text-secondary transition duration-150",
        isDimmed ? "opacity-50" : "hover:bg-accent-muted hover:text-text-primary",
        className,
      )}
    />
  );
}
