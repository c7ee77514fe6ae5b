/** A control that can't be used while it works loses the focus. It has it back afterwards, unless it went elsewhere. */
export function keepFocusThroughWork(): void {
  let last: EventTarget | null = null;
  document.addEventListener("focusin", ({ target }) => (last = target));
  const working = new MutationObserver((changes) => {
    const isNowhere = document.activeElement === document.body;
    if (isNowhere && last instanceof HTMLElement && changes.some(({ target }) => target === last))
      last.focus({ preventScroll: true });
  });
  working.observe(document.body, { subtree: true, attributeFilter: ["disabled"] });
}
