import { type RefObject, useEffect } from "react";
import { createStore } from "#/lib/store";
import { useLatest } from "#/lib/useLatest";

interface OpenModal {
  panel: RefObject<HTMLElement | null>;
  /** What had the focus before. */
  opener: Element | null;
}

/** The open dialogs, the topmost last: only that one hears keys. One that is put away hears none. */
const open: OpenModal[] = [];
/** How many they are, for what waits until the last has closed. */
export const openModals = createStore({ count: 0 });
const topmost = () => open.findLast(({ panel }) => !panel.current?.closest("[inert]"));
export const isModalOpen = (): boolean => topmost() !== undefined;
export const openPanel = () => topmost()?.panel.current;

/** Of several tabs, for one, Tab reaches only the chosen one. */
const FOCUSABLE =
  ':is(a[href], button:enabled, input:enabled, select:enabled, textarea:enabled, [tabindex], [contenteditable="true"]):not([tabindex="-1"])';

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
    const me: OpenModal = { panel, opener: document.activeElement };
    open.push(me);
    openModals.set({ count: open.length });
    const controls = () => [...(panel.current?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [])];
    // The field that people open the dialog for. On a touch screen it would bring up the keyboard unasked.
    const toWriteIn = () =>
      matchMedia("(hover: hover)").matches
        ? panel.current?.querySelector<HTMLElement>("[data-write-first]")
        : undefined;
    const focusFirst = setTimeout(() => {
      const first = latest.current.firstFocus?.current ?? toWriteIn() ?? controls()[0] ?? panel.current;
      first?.focus();
    });

    // What had the focus may be gone or waiting for an answer: the next Tab goes on from its place.
    let place = 0;
    const notePlace = ({ target }: FocusEvent) => {
      if (target !== panel.current && panel.current?.contains(target as Node))
        place = Math.max(0, controls().indexOf(target as HTMLElement));
    };
    document.addEventListener("focusin", notePlace);

    const keepFocusInside = (event: KeyboardEvent) => {
      const inside = controls();
      const at = inside.indexOf(document.activeElement as HTMLElement);
      const isAtPlace = document.activeElement === document.body || document.activeElement === panel.current;
      if (isAtPlace && place < inside.length) {
        event.preventDefault();
        inside.at(event.shiftKey ? place - 1 : place)?.focus();
        return;
      }
      const leaves = event.shiftKey ? at <= 0 : at === -1 || at === inside.length - 1;
      if (!leaves) return;
      event.preventDefault();
      inside.at(event.shiftKey ? -1 : 0)?.focus();
    };
    const listener = (event: KeyboardEvent) => {
      if (topmost() !== me) return;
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
      document.removeEventListener("focusin", notePlace);
      const above = open[open.indexOf(me) + 1];
      open.splice(open.indexOf(me), 1);
      openModals.set({ count: open.length });
      // A dialog that came up over this one keeps the focus, and gives it back in this one's place.
      if (above) above.opener = me.opener;
      else if (me.opener instanceof HTMLElement && me.opener.isConnected) me.opener.focus();
    };
  }, [panel, latest]);
}
