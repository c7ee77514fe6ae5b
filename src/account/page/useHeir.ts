import { type RefObject, useEffect, useRef } from "react";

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
    // Nowhere, or held by the dialog as a whole.
    if (document.activeElement?.matches("body, [role=dialog]") && heir.current) find(heir.current)?.focus();
  });
  return heir;
}
