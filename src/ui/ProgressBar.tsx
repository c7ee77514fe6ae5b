interface ProgressBarProps {
  /** 0 to 100; without it the bar only says that work is under way. */
  percent?: number;
  label: string;
}

export function ProgressBar({ percent, label }: ProgressBarProps) {
  const known = percent !== undefined;
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={known ? Math.round(percent) : undefined}
      className="h-2 w-full overflow-hidden rounded-full bg-bg-700"
    >
      <div
        className={`h-full rounded-full bg-accent transition-[width] duration-200 ${known ? "" : "w-1/3 animate-pulse"}`}
        style={known ? { width: `${Math.min(100, Math.max(0, percent))}%` } : undefined}
      />
    </div>
  );
}
