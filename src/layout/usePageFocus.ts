import { type RefObject, useCallback, useEffect, useRef, useState } from "react";
import { focusPage, whenPageStands } from "#/ui/focusPage";

/** A heading may be drawn, and have its words beside the drawing. */
const nameOf = (heading: HTMLElement) =>
  heading.ariaLabel || heading.querySelector("[aria-label]")?.ariaLabel || heading.textContent.trim();

/** Lets everybody know which page has opened. */
export function usePageFocus(area: RefObject<HTMLElement | null>) {
  /** For whoever listens to the page while the focus stays where it was: on a tab, mostly. */
  const [heading, setHeading] = useState({ name: "", turn: 0 });
  const stop = useRef<() => void>(undefined);
  /** The page may go before it has loaded. */
  const leave = useCallback(() => stop.current?.(), []);
  useEffect(() => leave, [leave]);

  const follow = useCallback(
    (cameFrom?: string) => {
      const say = (name: string) => setHeading(({ turn }) => ({ name, turn: turn + 1 }));
      const { activeElement } = document;
      if (activeElement !== document.body && activeElement !== area.current) {
        stop.current = whenPageStands((start) => say(nameOf(start)));
        return;
      }
      say("");
      // What had the focus has gone with its page. Whoever comes back finds it on the way they took.
      const way = cameFrom && area.current?.querySelector<HTMLElement>(`a[href="${CSS.escape(cameFrom)}"]`);
      if (way) way.focus({ preventScroll: true });
      else stop.current = focusPage(area.current);
    },
    [area],
  );
  return { heading, leave, follow };
}
