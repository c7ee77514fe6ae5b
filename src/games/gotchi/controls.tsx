/*
 * The bars and buttons of the game, without any state of their own. A need's row is a grid that
 * places a bar beneath its label and number; the same bar also shows the way to the next stage.
 * The button combines two reasons to be off, an unwilling pet and a running cooldown, but only the
 * cooldown is shown as a number.
 */
import type { CSSProperties } from "react";

interface GotchiStatBarProps {
  label: string;
  value: number;
  color: string;
  icon: string;
}

export const GotchiStatBar = ({ label, value, color, icon }: GotchiStatBarProps) => (
  <div className="grid grid-cols-[1.5rem_1fr_auto] items-center gap-x-2 text-small">
    <span aria-hidden="true" className="row-span-2 font-emoji text-body">
      {icon}
    </span>
    <span className="truncate font-semibold text-text-secondary">{label}</span>
    <span className="font-bold tabular-nums">{Math.round(value)}%</span>
    <Bar percent={value} color={color} />
  </div>
);

/**
 * Spans two columns, so it belongs in a grid. The fill has full width and is scaled from its left
 * edge: 24 becomes scaleX(0.24), and anything above 100 stays at full width.
 */
export const Bar = ({ percent, color }: { percent: number; color: string }) => (
  <span aria-hidden="true" className="col-span-2 h-1.5 overflow-hidden rounded-full bg-black/35">
    <span
      className="block size-full origin-left rounded-full transition-transform duration-300"
      style={{ backgroundColor: color, transform: `scaleX(${Math.min(1, percent / 100)})` }}
    />
  </span>
);

interface GotchiActionButtonProps {
  onClick: () => void;
  icon: string;
  label: string;
  color: string;
  disabled: boolean;
  /**
   * Seconds left; 0 means ready.
   */
  cooldown: number;
}

/** Disabled it still holds the focus: it will be back in some seconds. */
export const GotchiActionButton = (props: GotchiActionButtonProps) => {
  const { onClick, icon, label, color, disabled, cooldown } = props;
  // Only aria-disabled is set, and such a button still receives clicks. That is why the handler
  // has to be taken away as well.
  const isOff = disabled || cooldown > 0;
  return (
    <button
      type="button"
      aria-disabled={isOff}
      onClick={isOff ? undefined : onClick}
      style={{ "--own": color } as CSSProperties}
      className="relative flex min-h-16 min-w-0 flex-col items-center justify-center overflow-hidden rounded-control border border-[color-mix(in_srgb,var(--own)_25%,transparent)] bg-field px-0.5 transition duration-150 hover:not-aria-disabled:scale-105 active:not-aria-disabled:scale-95 aria-disabled:cursor-not-allowed aria-disabled:border-line aria-disabled:text-text-tertiary"
    >
      <span aria-hidden="true" className="font-emoji text-title">
        {icon}
      </span>
      <span className="max-w-full truncate text-[min(var(--text-tiny),3vw)] leading-normal font-semibold sm:text-small">
        {label}
      </span>
      {cooldown > 0 && (
        <span className="absolute inset-0 grid animate-fade place-items-center bg-black/65 text-body font-bold text-white tabular-nums">
          {Math.ceil(cooldown)}s
        </span>
      )}
    </button>
  );
};
