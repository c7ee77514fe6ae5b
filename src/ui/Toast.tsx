import type { ReactNode } from "react";
import { createPortal } from "react-dom";
import { classNames } from "./classNames";
import { useOverlayRoot } from "./overlayRoot";

interface ToastProps {
  children: ReactNode;
  /** Failures are read out at once; the rest waits for a pause. */
  tone?: "calm" | "failure";
  icon?: ReactNode;
  onDismiss?: () => void;
  dismissLabel?: string;
  /** For a word that a dialog calls forth. */
  layer?: number;
}

/** A short word at the edge of the screen. `useMessageQueue` shows one after another. */
export function Toast({ children, tone = "calm", icon, onDismiss, dismissLabel = "OK", layer }: ToastProps) {
  const overlayRoot = useOverlayRoot();
  return createPortal(
    <div
      role={tone === "failure" ? "alert" : "status"}
      className={classNames(
        "fixed inset-x-4 bottom-[calc(max(env(safe-area-inset-bottom)+6.5rem,var(--keyboard-height,0px)+5rem)+var(--corner-taken,0px))] z-50 mx-auto flex max-w-md animate-rise items-center gap-3",
        "card bg-bg-50 px-4 py-3 text-label shadow-float md:right-6 md:bottom-[calc(1.5rem+var(--corner-taken,0px))] md:left-auto md:mx-0",
        tone === "failure" && "border-danger",
      )}
      style={layer === undefined ? undefined : { zIndex: layer }}
    >
      {icon}
      <div className="min-w-0 grow">{children}</div>
      {onDismiss && (
        <button
          type="button"
          // Who is writing writes on.
          onMouseDown={(event) => event.preventDefault()}
          onClick={onDismiss}
          className="-my-2 min-h-11 shrink-0 px-2 font-semibold text-accent-text"
        >
          {dismissLabel}
        </button>
      )}
    </div>,
    overlayRoot,
  );
}
