import { Gift, Menu } from "lucide-react";
import type { AppMode } from "#/frame/appMode/context";
import { classNames } from "#/ui/classNames";

/** The colours of each mode. White text stands on them in every theme. */
export const MODE_FILL: Record<AppMode, string> = {
  quillaby:
    "bg-linear-to-r from-[color-mix(in_oklab,var(--accent)_60%,#1e1b4b)] via-purple-600 to-pink-600 text-white hover:text-white hover:brightness-110",
  minimal: "bg-blue-600 text-white hover:bg-blue-700 hover:text-white",
};

interface ModeBadgeProps {
  mode: AppMode;
  isDimmed?: boolean;
  className?: string;
}

export function ModeBadge({ mode, isDimmed = false, className }: ModeBadgeProps) {
  const Icon = mode === "quillaby" ? Gift : Menu;
  return (
    <span
      aria-hidden="true"
      className={classNames(
        "grid shrink-0 place-items-center rounded-full",
        isDimmed ? "bg-slate-600 text-white" : MODE_FILL[mode],
        className,
      )}
    >
      <Icon className="size-1/2" />
    </span>
  );
}
