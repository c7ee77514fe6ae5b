import type { ReactNode } from "react";
import { classNames } from "./classNames";

interface SwitchProps {
  checked: boolean;
  /** Gets the new value. The switch shows it once it comes back in `checked`. */
  onChange: (checked: boolean) => void;
  disabled?: boolean;
  "aria-label"?: string;
  "aria-labelledby"?: string;
  "aria-describedby"?: string;
}

function Switch({
  checked,
  onChange,
  disabled = false,
  onColor,
  knob,
  ...names
}: SwitchProps & { onColor: string; knob?: ReactNode }) {
  return (
    <button
      type="button"
      role="switch"
      aria-checked={checked}
      disabled={disabled}
      onClick={() => onChange(!checked)}
      {...names}
      className={classNames(
        // The pill is small; the touch area around it isn't.
        "relative h-6 w-11 shrink-0 rounded-full border-2 border-transparent transition-colors duration-200",
        "after:absolute after:-inset-3 after:content-[''] disabled:cursor-not-allowed disabled:opacity-50",
        // In the light theme the accent is as dark as the other track.
        checked ? onColor : "bg-slate-600 in-data-[theme=light]:bg-[#8a94a6]",
      )}
    >
      <span
        className={classNames(
          "grid size-5 place-items-center rounded-full forced-colors:border bg-white text-accent shadow-[0_1px_3px_rgb(0_0_0/0.3)] transition-transform duration-200",
          checked && "translate-x-5",
        )}
      >
        {knob}
      </span>
    </button>
  );
}

export function ToggleSwitch(props: SwitchProps) {
  const check = (
    <svg
      viewBox="0 0 12 12"
      className={classNames("size-3 transition-opacity duration-200", !props.checked && "opacity-0")}
      aria-hidden="true"
    >
      <path
        d="M2.5 6.5 5 9l4.5-6"
        fill="none"
        stroke="currentColor"
        strokeWidth="2.2"
        strokeLinecap="round"
      />
    </svg>
  );
  return <Switch {...props} onColor="bg-accent" knob={check} />;
}

export function AmberToggleSwitch(props: SwitchProps) {
  return <Switch {...props} onColor="bg-amber-500 focus-visible:outline-amber-500" />;
}
