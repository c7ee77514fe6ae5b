import { type RefObject, useEffect } from "react";
import { useLatest } from "#/lib/useLatest";

/** The open dialogs, the topmost last: only that one hears keys. One that is put away hears none. */
const open: RefObject<HTMLElement | null>[] = [];
const topmost = () => open.findLast(({ current }) => !current?.closest("[inert]"));

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"]), [contenteditable="true"]';

export interface ModalOptions {
  /** Escape asks for this. */
  onClose?: (() => void) | undefined;
  /** Takes the focus first; else the first control does. */
  firstFocus?: RefObject<HTMLElement | null> | undefined;
  /** Hears the keys that Escape and Tab leave over. */
  onKeyDown?: ((event: KeyboardEvent) => void) | undefined;
}

/** Keeps the focus inside what covers the page, and gives it back afterwards. */
export function useModalFocus(panel: RefObject<HTMLElement | null>, options: ModalOptions): void {
  const latest = useLatest(options);
  useEffect(() => {
    open.push(panel);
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
      if (topmost() !== panel) return;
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
      open.splice(open.indexOf(panel), 1);
      if (focusedBefore instanceof HTMLElement && focusedBefore.isConnected) focusedBefore.focus();
    };
  }, [panel, latest]);
}
