import { putCaretAt, selectionIn } from "./caret";
import { caretInBlock, isLeavingBlock, leaveBlock } from "./closedBlock";
import { besideInLine, createLine, lineOf, markPlace, putCaretFor } from "./lines";
import { elementOf, PIECE } from "./parts";

/** Begins another line of the same paragraph, quote or code field. */
export function breakLine(surface: HTMLElement): void {
  const caret = selectionIn(surface)!;
  const mark = markPlace(caret.startContainer, caret.startOffset);
  mark.before(document.createElement("br"));
  // At the end, only a second one opens the line.
  if (!besideInLine(mark, false)) mark.after(document.createElement("br"));
  putCaretFor(mark);
}

/** The caret's point, if nothing but pictures or recordings is in it. Browsers take it for an empty one. */
function pointOfPieces(surface: HTMLElement): Element | null {
  const caret = selectionIn(surface);
  const point = caret && elementOf(caret.startContainer).closest("li");
  return point && !point.textContent && point.querySelector(PIECE) ? point : null;
}

/** What follows the caret's line goes along into the next point. */
function beginNextPoint(surface: HTMLElement, point: Element): void {
  const caret = selectionIn(surface)!;
  const mark = markPlace(caret.startContainer, caret.startOffset);
  let line = lineOf(mark).at(-1)!;
  while (line.parentNode !== point) line = line.parentElement!;
  const next = point.cloneNode() as Element;
  point.after(next);
  while (line.nextSibling) next.append(line.nextSibling);
  mark.remove();
  const first = createLine();
  next.prepend(first);
  putCaretAt(first, 0);
}

/** What Enter does where browsers would lose something, or each do something else; nothing in a plain line. */
export function ownEnter(surface: HTMLElement): (() => void) | undefined {
  const block = caretInBlock(surface);
  if (block) return isLeavingBlock(block) ? () => leaveBlock(block) : () => breakLine(surface);
  const point = pointOfPieces(surface);
  return point ? () => beginNextPoint(surface, point) : undefined;
}
