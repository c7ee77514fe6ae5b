import { useEffect } from "react";
import { sendWindowEvent } from "#/lib/events";
import { useLatest } from "#/lib/useLatest";

/** Where a click leads inside the journal; nothing for every other click. */
function pathOfClick({ target }: MouseEvent): string | undefined {
  if (!(target instanceof Element)) return undefined;
  const path =
    target.closest("a[href]")?.getAttribute("href") ??
    target.closest("[data-nav-path]")?.getAttribute("data-nav-path");
  return path && /^[#/]/.test(path) ? path.replace(/^#/, "") : undefined;
}

/** A click that opens another window leaves this page as it is. */
const staysHere = (event: MouseEvent) => event.ctrlKey || event.metaKey || event.shiftKey;

/** Holds back clicks that lead away from the page while something on it isn't saved. */
export function useHeldBackLinks(isUnsaved: () => boolean, onHeldBack: (path: string) => void): void {
  const latest = useLatest({ isUnsaved, onHeldBack });
  useEffect(() => {
    const holdBack = (event: MouseEvent) => {
      const path = pathOfClick(event);
      if (!path || staysHere(event) || !latest.current.isUnsaved()) return;
      event.preventDefault();
      event.stopPropagation();
      latest.current.onHeldBack(path);
      sendWindowEvent("close-mobile-more");
    };
    document.addEventListener("click", holdBack, true);
    return () => document.removeEventListener("click", holdBack, true);
  }, [latest]);
}
