import { type ReactNode, type RefObject, useEffect, useId, useRef } from "react";
import { createPortal } from "react-dom";
import { useLatest } from "#/lib/useLatest";
import { classNames } from "./classNames";

/** The open dialogs, the topmost last: only that one hears keys. */
const open: object[] = [];

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"]), [contenteditable="true"]';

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
}: DialogProps) {
  const titleId = useId();
  const panel = useRef<HTMLDivElement>(null);
  const latest = useLatest({ onClose, onKeyDown, firstFocus });

  useEffect(() => {
    const me = {};
    open.push(me);
    const focusedBefore = document.activeElement;
    const controls = () => [...(panel.current?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [])];
    const focusFirst = setTimeout(() => {
      const first = latest.current.firstFocus?.current ?? controls()[0] ?? panel.current;
      first?.focus();
    });

    const keepFocusInside = (event: KeyboardEvent) => {
      const inside = controls();
      const at = inside.indexOf(document.activeElement as HTMLElement);
      const leaves = event.shiftKey ? at <= 0 : at === -1 || at === inside.length - 1;
      if (!leaves) return;
      event.preventDefault();
      inside.at(event.shiftKey ? -1 : 0)?.focus();
    };
    const listener = (event: KeyboardEvent) => {
      if (open.at(-1) !== me) return;
      if (event.key === "Tab") keepFocusInside(event);
      else if (event.key === "Escape" && latest.current.onClose) {
        event.stopPropagation();
        latest.current.onClose();
      } else latest.current.onKeyDown?.(event);
    };
    document.addEventListener("keydown", listener);

    return () => {
      clearTimeout(focusFirst);
      document.removeEventListener("keydown", listener);
      open.splice(open.indexOf(me), 1);
      if (focusedBefore instanceof HTMLElement && focusedBefore.isConnected) focusedBefore.focus();
    };
  }, [latest]);

  return createPortal(
    <div
      className="fixed inset-0 grid animate-fade place-items-center overflow-y-auto overscroll-contain bg-overlay p-5 backdrop-blur-sm"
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
        aria-label={label}
        aria-labelledby={title ? titleId : undefined}
        tabIndex={-1}
        className={classNames("card w-full max-w-sm animate-rise p-6 shadow-float outline-none", className)}
      >
        {title && <h2 id={titleId}>{title}</h2>}
        {children}
      </div>
    </div>,
    document.body,
  );
}
