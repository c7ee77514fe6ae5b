/** From here on only errors reach the console, and with it the log that people can send us. */
export function silenceConsole(): void {
  const nothing = () => undefined;
  Object.assign(console, { log: nothing, info: nothing, debug: nothing, warn: nothing });
}

const isInside = (target: EventTarget | null, selector: string) =>
  target instanceof Element && target.closest(selector) !== null;

/** No menu of the web view, no stray dragging; files land only in zones that take them. */
export function guardPage(): void {
  document.addEventListener("contextmenu", (event) => event.preventDefault());
  document.addEventListener("dragstart", (event) => {
    const { target } = event;
    if (!(target instanceof Element) || target.getAttribute("draggable") !== "true") event.preventDefault();
  });
  document.addEventListener("drop", (event) => {
    if (!isInside(event.target, '[data-allows-drop="true"]')) event.preventDefault();
  });
  // Else the web view would open a dragged file in the journal's place.
  document.addEventListener("dragover", (event) => event.preventDefault());
}
