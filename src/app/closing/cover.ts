/** The cover over a journal that is closing: what lies under it can't be seen, read out or typed into. */

let cover: HTMLDialogElement | null = null;
let holders = 0;

const isShown = () => holders > 0;

/** Pages and open dialogs listen for keys on the document; under the cover they hear none. */
function swallow(event: Event): void {
  if (!isShown()) return;
  event.stopImmediatePropagation();
  if (event instanceof KeyboardEvent && event.key === "Escape") event.preventDefault();
}

const INPUT_EVENTS = [
  "keydown",
  "keyup",
  "beforeinput",
  "paste",
  "drop",
  "pointerdown",
  "mousedown",
  "click",
];
const wired = new WeakSet<Window>();

function show(): void {
  // A modal dialog lies over everything, whatever its layer, and makes the rest of the page inert.
  if (cover && !cover.open) cover.showModal();
}

/** The view hands its element over; a journal that is closing already is covered at once. */
export function registerCover(element: HTMLDialogElement | null): void {
  cover = element;
  if (isShown()) show();
  if (wired.has(window)) return;
  wired.add(window);
  for (const name of INPUT_EVENTS) window.addEventListener(name, swallow, { capture: true });
}

/** Covers the page in the same moment. It stays covered until everybody who asked for it has let go. */
export function coverPage(): () => void {
  holders++;
  show();
  let held = true;
  return () => {
    if (!held) return;
    held = false;
    holders--;
    if (!isShown()) cover?.close();
  };
}

/** Some web views close a modal dialog on "back" without asking. */
export function keepCovered(): void {
  if (isShown()) show();
}
