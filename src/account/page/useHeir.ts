import { type RefObject, useEffect, useRef } from "react";

const isNowhere = () => document.activeElement === document.body;

/** What takes another's place takes its focus, too. `shown` tells one from the other. */
export function useHeir<T extends HTMLElement>(
  shown: unknown,
  find: (heir: T) => HTMLElement | null = (heir) => heir,
): RefObject<T | null> {
  const heir = useRef<T>(null);
  const before = useRef(shown);
  useEffect(() => {
    if (before.current === shown) return;
    before.current = shown;
    if (isNowhere() && heir.current) find(heir.current)?.focus();
  });
  return heir;
}

/** A button that can't be pressed while it works loses the focus, and has it back afterwards. */
export function useFocusAfterWork(isBusy: boolean): RefObject<HTMLButtonElement | null> {
  const button = useRef<HTMLButtonElement>(null);
  const hadFocus = useRef(false);
  useEffect(() => {
    if (isBusy) hadFocus.current = document.activeElement === button.current;
    else if (hadFocus.current && isNowhere()) button.current?.focus();
  }, [isBusy]);
  return button;
}
