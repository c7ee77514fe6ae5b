/** Of several tabs, for one, Tab reaches only the chosen one. */
const FOCUSABLE =
  ':is(a[href], button:enabled, input:enabled, select:enabled, textarea:enabled, [tabindex], [contenteditable="true"]):not([tabindex="-1"])';

/** Radios are one stop: where the focus is, else the chosen one. */
function isStop(control: HTMLElement, _: number, all: HTMLElement[]): boolean {
  if (!control.matches("[type=radio]")) return true;
  const group = all.filter((other) => other.matches(`[type=radio][name="${control.getAttribute("name")}"]`));
  const stop =
    group.find((radio) => radio === document.activeElement) ?? group.find((r) => r.matches(":checked"));
  return control === (stop ?? group[0]);
}

/** What Tab reaches in there, in its order. */
export const tabStops = (panel: HTMLElement | null): HTMLElement[] =>
  [...(panel?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [])]
    .filter((control) => control.getClientRects().length > 0 && !control.closest("[inert]"))
    .filter(isStop);

/** The next stop from anywhere in there, or from the last one none. */
export function stopBeside(stops: HTMLElement[], from: Element, isBack: boolean): HTMLElement | undefined {
  const side = isBack ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  const beyond = stops.filter((stop) => from.compareDocumentPosition(stop) & side);
  return isBack ? beyond.at(-1) : beyond[0];
}

const HAS_PARTS = "[type=time], [type^=date], [type=month], [type=week]";

/**
 * Whether the browser itself finds the way from there. From hours to minutes it alone does. Safari's Tab passes
 * buttons by, and would come out behind the dialog.
 */
export const findsNextStop = (from: Element, next: Element | undefined): boolean =>
  from.matches(HAS_PARTS) || (next !== undefined && !navigator.vendor.startsWith("Apple"));
