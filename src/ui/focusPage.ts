/** Puts the focus where the page begins, for whoever goes on from there by keyboard. */
export function focusPage(whileItLoads?: HTMLElement | null): void {
  const start =
    document.querySelector<HTMLElement>("main h1") ??
    document.querySelector<HTMLElement>("main:not([aria-busy=true])") ??
    whileItLoads;
  if (!start) return;
  start.tabIndex = -1;
  start.focus({ preventScroll: true });
}
