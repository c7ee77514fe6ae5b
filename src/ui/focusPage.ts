import { replaceOpener } from "./useModalFocus";

/** Where the page begins: at its heading. Nothing while it loads. What is set aside for it doesn't count. */
function findStart(): HTMLElement | null {
  const page = document.querySelector<HTMLElement>("main:not([aria-busy=true], [inert] *)");
  return page?.querySelector("h1") ?? page;
}

/** Calls back once the page stands, which is mostly at once. Answers how to stop waiting for it. */
export function whenPageStands(then: (start: HTMLElement) => void): () => void {
  const arrival = new MutationObserver(look);
  function look(): boolean {
    const start = findStart();
    if (!start) return false;
    arrival.disconnect();
    then(start);
    return true;
  }
  if (!look()) {
    arrival.observe(document.body, { childList: true, subtree: true, attributeFilter: ["aria-busy"] });
  }
  return () => arrival.disconnect();
}

/**
 * Puts the focus where the page begins, for whoever listens to it or goes on from there by keyboard. While the
 * page loads, `meanwhile` has the focus; whoever takes it from there keeps it.
 */
export function focusPage(meanwhile?: HTMLElement | null): () => void {
  if (!findStart()) meanwhile?.focus({ preventScroll: true });
  const before = document.activeElement;
  return whenPageStands((start) => {
    start.tabIndex = -1;
    if (document.activeElement === before) start.focus({ preventScroll: true });
    // A dialog that has taken it from there gives it back to the page.
    else replaceOpener(before, start);
  });
}
