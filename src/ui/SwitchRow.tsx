import { type ReactNode, useId } from "react";
import { ToggleSwitch } from "./Switch";

interface SwitchRowProps {
  /** Names the switch. */
  name: ReactNode;
  /** What it does; read out with the switch. */
  hint?: ReactNode;
  /** Stands before the name. */
  icon?: ReactNode;
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
  /** The switch to draw, for panels with a colour of their own. */
  control?: typeof ToggleSwitch;
}

/** A wish of the user with its switch at the end of the line. */
export function SwitchRow({
  name,
  hint,
  icon,
  checked,
  onChange,
  disabled,
  control: Control = ToggleSwitch,
}: SwitchRowProps) {
  const id = useId();
  return (
    <div className="flex min-h-11 items-center gap-4">
      {icon}
      <div className="min-w-0 grow">
        <p id={id} className="font-semibold hyphens-auto wrap-anywhere">
          {name}
        </p>
        {hint && (
          <div id={`${id}-hint`} className="text-label wrap-anywhere hyphens-auto text-text-secondary">
            {hint}
          </div>
        )}
      </div>
      <Control
        aria-labelledby={id}
        aria-describedby={hint ? `${id}-hint` : undefined}
        checked={checked}
        onChange={onChange}
        disabled={disabled}
      />
    </div>
  );
}
