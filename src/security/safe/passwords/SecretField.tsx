import { type ComponentProps, type ReactNode, useId } from "react";
import { classNames } from "#/ui/classNames";

interface SecretFieldProps extends ComponentProps<"input"> {
  label: string;
  /** Shows what is typed. */
  isShown?: boolean;
  /** A button inside the field, at its end. */
  action?: ReactNode;
}

/** A password under its label. */
export function SecretField({ label, isShown = false, action, className, ...input }: SecretFieldProps) {
  const ownId = useId();
  const id = input.id ?? ownId;
  return (
    <div className={className}>
      <label htmlFor={id} className="mb-2 block text-label font-semibold">
        {label}
      </label>
      <div className="relative">
        <input
          autoComplete="off"
          {...input}
          id={id}
          type={isShown ? "text" : "password"}
          className={classNames("field min-h-11 disabled:opacity-50", Boolean(action) && "pr-13")}
        />
        {action && <div className="absolute inset-y-0 right-1 flex items-center">{action}</div>}
      </div>
    </div>
  );
}
