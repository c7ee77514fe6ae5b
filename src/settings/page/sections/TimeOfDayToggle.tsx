import { Moon, Sun } from "lucide-react";
import { classNames } from "#/ui/classNames";
import type { TimeOfDay } from "../../record";

interface TimeOfDayToggleProps {
  /** Anything but "evening" counts as "any". */
  value: string | undefined;
  onChange: (value: TimeOfDay) => void;
  disabled?: boolean;
  /** Names the group. */
  label: string;
  labelAny: string;
  labelEvening: string;
}

/** When a question can be answered: all day, or in the evening only. */
export function TimeOfDayToggle({
  value,
  onChange,
  disabled = false,
  label,
  labelAny,
  labelEvening,
}: TimeOfDayToggleProps) {
  const chosen: TimeOfDay = value === "evening" ? "evening" : "any";
  const choices = [
    { id: "any", name: labelAny, Icon: Sun },
    { id: "evening", name: labelEvening, Icon: Moon },
  ] as const;
  return (
    <div
      role="group"
      aria-label={label}
      className={classNames("flex flex-wrap gap-1 rounded-control bg-field p-1", disabled && "opacity-50")}
    >
      {choices.map(({ id, name, Icon }) => (
        <button
          key={id}
          type="button"
          aria-pressed={id === chosen}
          disabled={disabled}
          onClick={() => onChange(id)}
          className={classNames(
            "flex min-h-11 grow items-center justify-center gap-2 rounded-small px-3 text-label font-semibold transition duration-150",
            id === chosen
              ? "bg-accent text-on-accent shadow-card"
              : "text-text-secondary hover:text-text-primary",
          )}
        >
          <Icon aria-hidden="true" className="size-4" />
          {name}
        </button>
      ))}
    </div>
  );
}
