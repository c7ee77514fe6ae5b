import { focusPage } from "./focusPage";
import { openPanel } from "./useModalFocus";

/** Whoever knows a better place gives the focus there first. */
const OTHERS_FIRST_MS = 50;

/**
 * The focus is never nowhere: whoever goes on by keyboard or listens to the page would begin at its top again.
 * A control that can't be used while it works has it back afterwards. When one goes, what was around it takes it.
 */
export function keepFocus(): void {
  let last: EventTarget | null = null;
  let timer = 0;
  document.addEventListener("focusin", ({ target }) => (last = target));
  const changes = new MutationObserver((records) => {
    const control = last;
    if (document.activeElement !== document.body || !(control instanceof HTMLElement)) return;
    if (records.some(({ type, target }) => type === "attributes" && target === control))
      control.focus({ preventScroll: true });
    const loss = records.find(({ removedNodes }) => [...removedNodes].some((node) => node.contains(control)));
    if (!loss) return;
    clearTimeout(timer);
    timer = window.setTimeout(focusAround, OTHERS_FIRST_MS, loss.target);
  });
  changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ["disabled"] });
}

function focusAround(place: HTMLElement): void {
  if (document.activeElement !== document.body) return;
  // A dialog goes on from the place by itself.
  const box = place.closest<HTMLElement>("[role=dialog]") ?? openPanel() ?? place;
  if (box.isConnected && box.closest("main, nav, [role=group], [role=dialog]")) {
    box.tabIndex = -1;
    box.focus({ preventScroll: true });
  } else focusPage(box);
}
