/** Runs in the page: names every text that reaches over its button or the window, or is cut by what holds it. */
export function findCutTexts() {
  const EDGE_PX = 2;
  /** No fault, whatever else is asked about the text. */
  const MEANT = "";
  const dialog = [...document.querySelectorAll("[aria-modal=true]")].at(-1);
  const isHidden = (element) =>
    (dialog && !dialog.contains(element)) ||
    !element.checkVisibility({
      opacityProperty: true,
      visibilityProperty: true,
      contentVisibilityAuto: true,
    }) ||
    element.closest("[inert], [aria-hidden=true], [hidden]");
  /** Weeks, tabs and pictures that are pushed sideways: all of them can be seen. */
  const scrollsSideways = (element, { overflowX }) =>
    /auto|scroll/.test(overflowX) &&
    element.scrollHeight <= element.clientHeight + EDGE_PX &&
    element.clientHeight < innerHeight / 2;

  function whatCuts(element, text) {
    let isReachable = false;
    for (let holder = element; holder; holder = holder.parentElement) {
      const style = getComputedStyle(holder);
      if (scrollsSideways(holder, style)) return MEANT;
      const box = holder.getBoundingClientRect();
      // Only for screen readers
      if (box.width <= 1) return MEANT;
      // Somebody's own words on one line end in "…".
      const isShortened = style.textOverflow === "ellipsis" || style.webkitLineClamp !== "none";
      if (
        style.overflowX !== "visible" &&
        (text.right > box.right + EDGE_PX || text.left < box.left - EDGE_PX)
      )
        return isShortened ? MEANT : "cut at the side";
      isReachable ||= /auto|scroll/.test(style.overflowY);
      if (!isReachable && style.overflowY !== "visible" && text.bottom > box.bottom + 2 * EDGE_PX)
        return isShortened ? MEANT : "cut below";
      if (style.position === "fixed") break;
    }
    return text.right > document.documentElement.clientWidth + EDGE_PX || text.left < -EDGE_PX
      ? "over the window's edge"
      : undefined;
  }

  const found = new Set();
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { parentElement: element, data } = texts.currentNode;
    if (!data.trim() || isHidden(element)) continue;
    const range = document.createRange();
    range.selectNodeContents(texts.currentNode);
    const box = range.getBoundingClientRect();
    if (box.width < 2 || element.offsetWidth < 2) continue;
    const control = element.closest("button, a, label, select")?.getBoundingClientRect();
    const leaves =
      control &&
      (box.left < control.left - EDGE_PX ||
        box.right > control.right + EDGE_PX ||
        box.bottom > control.bottom + 2 * EDGE_PX);
    const isColumn =
      data.trim().length > 4 &&
      box.height > 4 * box.width &&
      box.width < 2 * parseFloat(getComputedStyle(element).fontSize);
    const stands = leaves ? "larger than its button" : isColumn && "a letter a line";
    const fault = whatCuts(element, box) ?? stands;
    if (fault) found.add(`${fault}: ${data.trim().slice(0, 60)}`);
  }
  for (const field of document.querySelectorAll("input, textarea, select, button, img")) {
    if (isHidden(field) || field.matches(".sr-only")) continue;
    const fault = whatCuts(field.parentElement, field.getBoundingClientRect());
    if (fault)
      found.add(`${fault}: <${field.localName}> ${field.ariaLabel ?? field.placeholder ?? field.title}`);
  }
  return [...found];
}
