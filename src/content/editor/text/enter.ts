import { putCaretAt, selectionIn } from "./caret";
import { caretInBlock, isLeavingBlock, leaveBlock } from "./closedBlock";
import { enterFirstLine, takeOut } from "./deleting";
import { besideInLine, createLine, leave, putCaretFor, topOf } from "./lines";
import { elementOf, hasContent, isBlock, LIST } from "./parts";

/** Begins another line of the same paragraph, quote or code field. */
export function breakLine(surface: HTMLElement): void {
  const mark = takeOut(surface, selectionIn(surface)!);
  mark.before(document.createElement("br"));
  // At the end, only a second one opens the line.
  if (!besideInLine(mark, false)) mark.after(document.createElement("br"));
  putCaretFor(mark);
}

/** What stands behind the caret goes along into the next point. */
function beginNextPoint(surface: HTMLElement, point: Element): void {
  const mark = takeOut(surface, selectionIn(surface)!);
  const createEmpty = topOf(mark).parentElement === point ? () => document.createElement("br") : createLine;
  const [before, behind] = [besideInLine(mark, true), besideInLine(mark, false)];
  leave(mark, ":not(li)");
  if (!before) mark.before(createEmpty());
  if (!behind) mark.after(createEmpty());
  const next = point.cloneNode() as Element;
  point.after(next);
  while (mark.nextSibling) next.append(mark.nextSibling);
  mark.remove();
  const start = document.createRange();
  start.setStart(next, 0);
  enterFirstLine(start);
  putCaretAt(start.startContainer, start.startOffset);
}

/** Nothing is written in the point: the list ends there. */
function leaveList(point: Element): void {
  const line = createLine();
  leave(point, LIST).replaceWith(line);
  putCaretAt(line, 0);
}

/** What Enter does where browsers would lose something, or each do something else; nothing in a plain line. */
export function ownEnter(surface: HTMLElement): (() => void) | undefined {
  const block = caretInBlock(surface);
  if (block) return isLeavingBlock(block) ? () => leaveBlock(block) : () => breakLine(surface);
  const caret = selectionIn(surface);
  const point = caret && elementOf(caret.startContainer).closest("li");
  // Paragraphs, photos or points within a point: browsers lose them, mix up their order or begin no next point.
  if (!point || ![...point.childNodes].some(isBlock)) return undefined;
  return hasContent(point) ? () => beginNextPoint(surface, point) : () => leaveList(point);
}
