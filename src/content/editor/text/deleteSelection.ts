import { putCaretAt } from "./caret";
import { selectionIn } from "../embeds/embeds";
import { BLOCK, elementOf, hasContent, partLines, PIECE } from "./parting";
import { besideCaret } from "./pieceBeside";
import { WHOLE } from "./stretches";

const POINT = "li, dt, dd";
const CELL = "td, th";
const LINE = `${BLOCK}, ${POINT}, ${CELL}, figcaption`;
/** Google Docs puts one `<b>` around all lines. */
const BOX = `${LINE}, :has(${LINE})`;
const SOLID = `br, table:has(${CELL}), ${WHOLE}`;

/** There a line ends: at a break, at another line, or with what holds it. */
const isBorder = (node: Node | null) => !node || (node instanceof Element && node.matches(`br, ${BOX}`));

/** Also when it holds blanks of the markup, between points or lines. */
const isEmpty = (node: Node): boolean =>
  /^(\s*\n\s*)?$/.test(node.textContent!) &&
  !(node instanceof Element && (node.matches(SOLID) || node.querySelector(SOLID)));

/** What holds the line. */
const boxOf = (node: Node) => elementOf(node).closest(BOX)!;

const childWith = (box: Element, node: Node) => [...box.childNodes].find((child) => child.contains(node));

/** What stands next to the place in its line, or ends the line there. */
function beside(place: Node, side: "previousSibling" | "nextSibling"): Node | null {
  for (let next = place[side]; next; next = next[side]) if (isBorder(next) || !isEmpty(next)) return next;
  const parent = place.parentElement!;
  return parent === boxOf(parent) ? null : beside(parent, side);
}

/** The selection reaches over the border of a line, or over a picture. */
export function isOverLines(surface: HTMLElement): boolean {
  const range = selectionIn(surface);
  if (!range || range.collapsed) return false;
  const lines = elementOf(range.commonAncestorContainer).querySelectorAll(LINE);
  return [...lines].some((line) => range.intersectsNode(line));
}

/** The edge of the line that stands before or after the place, be it in a list or a table. */
function edgeOf(node: Node, offset: number, isBefore: boolean): [Node, number] {
  const next = node.childNodes[isBefore ? offset - 1 : offset];
  const isLine = next instanceof Element && next.matches(BOX) && !next.matches(WHOLE);
  if (isLine) return edgeOf(next, isBefore ? next.childNodes.length : 0, isBefore);
  if (next instanceof Text && isEmpty(next))
    return edgeOf(node, isBefore ? offset - 1 : offset + 1, isBefore);
  return [node, isBefore && next instanceof HTMLBRElement ? offset - 1 : offset];
}

/** A row of which something is left keeps its cells. */
function takeOut(range: Range, node: Node): void {
  const { startContainer: start, endContainer: end } = range;
  for (const child of Array.from(node.childNodes)) {
    if (!range.intersectsNode(child)) continue;
    if (child instanceof HTMLTableCellElement || child.contains(start) || child.contains(end))
      takeOut(range, child);
    else child.remove();
  }
}

function removeEmpty(element: Element | null): void {
  const parent = element?.parentElement;
  if (!parent || element.matches(CELL) || !isEmpty(element)) return;
  // Bare words above and below it would run together.
  const isBetweenWords =
    element.matches(LINE) &&
    !isBorder(beside(element, "previousSibling")) &&
    !isBorder(beside(element, "nextSibling"));
  element.replaceWith(...(isBetweenWords ? [document.createElement("br")] : []));
  removeEmpty(parent);
}

/** The break or the next line. A row of code has none: it gets one in place of its "\n". */
function endOfLine(box: Element, place: Node): ChildNode | null {
  const nodes = document.createTreeWalker(box);
  nodes.currentNode = place;
  while (nodes.nextNode()) {
    const node = nodes.currentNode as ChildNode;
    if (isBorder(node)) return node;
    const length = node instanceof Text && box.closest("pre") ? node.data.indexOf("\n") : -1;
    if (length < 0) continue;
    const next = (node as Text).splitText(length);
    next.deleteData(0, 1);
    next.before(document.createElement("br"));
  }
  return null;
}

/** Moves what is left of the line behind `rest` to the caret, and a point with all that it holds. */
function joinLine(caret: Node, rest: Node): void {
  const [first, last] = [boxOf(caret), boxOf(rest)];
  const end = endOfLine(last, rest);
  const next = end && partLines(last, { parent: end.parentElement!, next: end }).next;
  let place = childWith(first, caret)!;
  for (let node = childWith(last, rest); node && node !== next;) {
    const { nextSibling: following } = node;
    place.after(node);
    [place, node] = [node, following ?? undefined];
  }
  if (end instanceof HTMLBRElement) end.remove();
  const [to, from] = [first.closest(POINT), last.closest(POINT)];
  if (to && from && !to.contains(from) && !from.contains(to)) to.append(...from.childNodes);
}

/** Plain ones aren't shown at a line's border, nor two in a row. */
function keepBlanks(mark: Text): void {
  const [before, after] = [beside(mark, "previousSibling"), beside(mark, "nextSibling")];
  if (boxOf(mark).closest("pre")) return;
  if (before instanceof Text && before.data.endsWith(" "))
    if (isBorder(after) || /^\s/.test(after!.textContent!))
      before.replaceData(before.length - 1, 1, "\u00A0");
  if (after instanceof Text && after.data.startsWith(" ") && isBorder(before))
    after.replaceData(0, 1, "\u00A0");
}

/** Takes out what is selected, and joins what is left of its last line to what is left of the first. */
export function deleteSelection(surface: HTMLElement, range = selectionIn(surface)): void {
  if (!range || range.collapsed) return;
  // Nothing begins or ends within a picture, and who selects all begins before the first line.
  const [from, to] = [range.startContainer, range.endContainer].map((node) => elementOf(node).closest(PIECE));
  if (from) range.setStartBefore(from);
  if (to) range.setEndAfter(to);
  const { startContainer: node, startOffset: offset } = range;
  const above = node.childNodes[offset - 1];
  if (offset === 0 || (above && isBorder(above))) range.setStart(...edgeOf(node, offset, false));
  const [caret, rest] = [new Text(), new Text()];
  const end = document.createRange();
  end.setStart(range.endContainer, range.endOffset);
  end.insertNode(rest);
  range.insertNode(caret);
  range.setStartAfter(caret);
  range.setEndBefore(rest);
  const isWhole = isBorder(beside(rest, "previousSibling"));
  takeOut(range, surface);
  const table = caret.parentElement!.closest("table");
  if (table && !table.contains(rest) && [...table.childNodes].every(isEmpty)) {
    const line = document.createElement("p");
    table.replaceWith(line);
    line.append(caret);
  }
  const [first, last] = [boxOf(caret), boxOf(rest)];
  const emptied = [rest.parentElement, last, last.closest(`${POINT}, tr`), first];
  if (first !== last && first.closest(CELL) === last.closest(CELL)) {
    const next = beside(rest, "nextSibling");
    // Where only whole lines were selected, the next one stays what it is.
    const isGone =
      isWhole &&
      isBorder(beside(caret, "previousSibling")) &&
      (!isBorder(next) || next instanceof HTMLBRElement) &&
      !(first.matches(POINT) && first.contains(last));
    if (isGone) rest.before(caret);
    else joinLine(caret, rest);
  }
  // Where nothing is left of a line, its end may have gone with it.
  for (const mark of [caret, rest]) if (mark.isConnected) keepBlanks(mark);
  const [before, after] = [beside(caret, "previousSibling"), beside(caret, "nextSibling")];
  if (isBorder(before) && isBorder(after) && !(after instanceof HTMLBRElement))
    caret.after(document.createElement("br"));
  const { parentElement: shell } = caret;
  if (before instanceof Text) putCaretAt(before);
  else if (after instanceof Text) putCaretAt(after, 0);
  else putCaretAt(shell!, [...shell!.childNodes].indexOf(caret));
  for (const mark of [caret, rest]) mark.remove();
  for (const element of [shell, ...emptied]) removeEmpty(element);
}

/** Joins the caret's line to the one above or below. Nothing where the caret stands among words. */
export function joinLines(surface: HTMLElement, isBefore: boolean): (() => void) | undefined {
  const range = selectionIn(surface);
  const next = range?.collapsed ? besideCaret(surface, range, isBefore) : null;
  if (!range || !next) return undefined;
  const box = boxOf(range.startContainer);
  const isBreak = next instanceof HTMLBRElement;
  if (box.contains(next) && (isBreak || !isBorder(next))) return undefined;
  // It is an empty line of its own.
  if (isBreak && !isBefore) return () => next.remove();
  const at = [...next.parentNode!.childNodes].indexOf(next as ChildNode);
  const [node, offset] = edgeOf(next.parentNode!, isBefore ? at + 1 : at, isBefore);
  const piece = node.childNodes[isBefore ? offset - 1 : offset];
  const isOtherCell = elementOf(node).closest(CELL) !== box.closest(CELL);
  if (!isOtherCell && piece instanceof Element && piece.matches(`${PIECE}, hr`)) return () => piece.remove();
  return () => {
    if (isBefore) range.setStart(node, offset);
    else range.setEnd(node, offset);
    if (!isOtherCell) return deleteSelection(surface, range);
    // Chrome would select the table, and the next letter take its place.
    if (hasContent(box)) return;
    putCaretAt(node, offset);
    box.replaceChildren();
    removeEmpty(box);
  };
}
