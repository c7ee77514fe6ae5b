import type { ComponentProps } from "react";
import { classNames } from "#/ui/classNames";

const TONES = { quiet: "text-text-secondary", stop: "text-danger", go: "text-success" };

interface BarButtonProps extends ComponentProps<"button"> {
  title: string;
  tone?: keyof typeof TONES;
  isDimmed?: boolean;
}

/** One control of the attachments bar. A dimmed one can still be pressed: the page may say why it is. */
export function BarButton({ title, tone = "quiet", isDimmed = false, className, ...props }: BarButtonProps) {
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      aria-disabled={isDimmed}
      {...props}
      className={classNames(
        "flex h-11 min-w-11 shrink-0 items-center justify-center gap-1.5 rounded-full text-label font-semibold transition duration-150 focus-visible:-outline-offset-2",
        TONES[tone],
        isDimmed ? "opacity-50" : "hover:bg-accent-muted",
        className,
      )}
    />
  );
}
