import { type ReactNode, type RefObject, useId, useRef } from "react";
import { createPortal } from "react-dom";
import { classNames } from "./classNames";
import { useModalFocus } from "./useModalFocus";
import { useOverlayRoot } from "./overlayRoot";

interface DialogProps {
  children: ReactNode;
  /** Escape and a press beside the dialog ask for this. Without it neither closes. */
  onClose?: () => void;
  /** The heading; it names the dialog. */
  title?: ReactNode;
  /** Names a dialog that shows no heading. */
  label?: string;
  /** Takes the focus first; else the first control does. */
  firstFocus?: RefObject<HTMLElement | null>;
  /** Hears the keys that Escape and Tab leave over. */
  onKeyDown?: (event: KeyboardEvent) => void;
  /** Stacking level. */
  layer?: number;
  className?: string;
  /** For a dialog that fills the window with a look of its own. */
  backdropClassName?: string;
  /** The language of a dialog that isn't translated. */
  lang?: string;
}

/** The shell of every dialog: over the page, with the focus kept inside and given back afterwards. */
export function Dialog({
  children,
  onClose,
  title,
  label,
  firstFocus,
  onKeyDown,
  layer = 60,
  className,
  backdropClassName,
  lang,
}: DialogProps) {
  const titleId = useId();
  const overlayRoot = useOverlayRoot();
  const panel = useRef<HTMLDivElement>(null);
  useModalFocus(panel, { onClose, onKeyDown, firstFocus });

  return createPortal(
    <div
      className={classNames(
        "fixed inset-0 grid animate-fade grid-cols-1 place-items-center overflow-y-auto overscroll-contain p-5",
        backdropClassName ?? "bg-overlay backdrop-blur-sm",
      )}
      style={{ zIndex: layer }}
      role="presentation"
      onClick={(event) => {
        if (event.target === event.currentTarget) onClose?.();
      }}
    >
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        lang={lang}
        aria-label={label}
        aria-labelledby={title ? titleId : undefined}
        tabIndex={-1}
        className={classNames("card w-full max-w-sm animate-rise p-6 shadow-float outline-none", className)}
      >
        {title && (
          <h2 id={titleId} className="hyphens-auto wrap-anywhere">
            {title}
          </h2>
        )}
        {children}
      </div>
    </div>,
    overlayRoot,
  );
}
