interface SpinnerProps {
  /** Size, width of the ring and its two colours: "size-8 border-2 border-line border-t-accent-text". */
  className: string;
  /** Tells what is being waited for, where no text beside it does. */
  label?: string;
}

/** The turning circle. */
export const Spinner = ({ className, label }: SpinnerProps) => (
  <span
    {...(label ? { role: "status", "aria-label": label } : { "aria-hidden": true })}
    className={`block animate-spin rounded-full ${className}`}
  />
);
