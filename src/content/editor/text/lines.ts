import { isBlank } from "./caret";
import { selectionIn } from "../embeds/embeds";
import { WHOLE } from "./stretches";

const BLOCK =
  "p, div, h1, h2, h3, h4, h5, h6, ul, ol, li, dl, dt, dd, pre, blockquote, table, thead, tbody, tfoot, tr, td, th, caption, hr, section, article, main, header, footer, figure, figcaption, address, details, summary";
/** Google Docs puts all lines into one `<b>`. */
const HOLDER = `${BLOCK}, :has(${BLOCK})`;
export const isBlock = (node: Node | null) => node instanceof Element && node.matches(HOLDER);
const isBreak = (node: Node | null) => node instanceof HTMLBRElement;

/** Words in a row, between blocks and breaks, with the break that ends them. Or a picture or rule on its own. */
export type Line = [ChildNode, ...ChildNode[]];
const isEmpty = (line: Line) => line.every((node) => isBreak(node) || isBlank(node));

/** Takes the node out of what holds it: what stood behind it goes on below, in a copy. */
function liftOut(node: ChildNode): void {
  const outer = node.parentElement!;
  const behind: ChildNode[] = [];
  for (let next = node.nextSibling; next; next = next.nextSibling) behind.push(next);
  const rest = outer.cloneNode() as Element;
  // First into the page, then filled: what happens outside the page isn't noted, and couldn't be undone.
  outer.after(node, rest);
  rest.append(...behind);
  for (const half of [outer, rest]) if ([...half.childNodes].every(isBlank)) half.remove();
}

/** Takes the element out of all around it that `shells` names. */
export function leave(element: Element, shells: string): Element {
  while (element.parentElement!.matches(shells)) liftOut(element);
  return element;
}

const topOf = (part: ChildNode): ChildNode => (isBlock(part.parentNode) ? part : topOf(part.parentElement!));

function lineOf(part: ChildNode): Line {
  if (isBlock(part)) return [part];
  const bold = topOf(part);
  // From the last, or each would move all the lines below it.
  for (const end of bold instanceof Element ? [...bold.querySelectorAll("br")].reverse() : [])
    while (!isBlock(end.parentNode)) liftOut(end);
  let node = topOf(part);
  while (node.previousSibling && !isBlock(node.previousSibling) && !isBreak(node.previousSibling))
    node = node.previousSibling;
  const line: Line = [node];
  while (node.nextSibling && !isBlock(node.nextSibling) && !isBreak(node))
    line.push((node = node.nextSibling));
  return line;
}

export function wrap(nodes: Line, name: string): Element {
  const element = document.createElement(name);
  nodes[0].before(element);
  element.append(...nodes);
  return element;
}

/** Puts the line into an element of its own. */
export function wrapLine(line: Line, name: string): Element {
  const [old, end] = [line[0].parentElement!, line.at(-1)!];
  const element = wrap(line, name);
  if (isEmpty(line) && !isBreak(end)) element.append(document.createElement("br"));
  if (!isEmpty(line) && isBreak(end)) end.remove();
  // What was centred stays so.
  for (const { name: of, value } of old.matches("p, h1, h2, h3, li") ? old.attributes : [])
    if (/^(style|dir|align)$/.test(of)) element.setAttribute(of, value);
  return element;
}

/** Two of the same kind, with nothing between them, become one. Answers the lower one, or the only one. */
function joinBelow(upper: Element): Element {
  let lower = upper.nextSibling;
  while (lower && isBlank(lower)) lower = lower.nextSibling;
  if (!(lower instanceof Element) || lower.localName !== upper.localName) return upper;
  if (![upper.lastChild, lower.firstChild].some(isBlock) && !isBreak(upper.lastChild))
    upper.append(document.createElement("br"));
  lower.prepend(...upper.childNodes);
  upper.remove();
  return lower;
}

/** A list, quote or code field goes on in those of the same kind beside it. */
export function joinNeighbours(element: Element): void {
  const above = joinBelow(element).previousElementSibling;
  if (above) joinBelow(above);
}

/** The selected words, breaks and pictures. */
function selectedParts(surface: HTMLElement, range: Range): ChildNode[] {
  const parts: ChildNode[] = [];
  const visit = (node: ChildNode): void => {
    if (!range.intersectsNode(node)) return;
    if (node instanceof Text) {
      const codeEnd = node.parentElement!.closest("pre") ? node.data.indexOf("\n") : -1;
      if (codeEnd >= 0) {
        // Elsewhere only a break ends a line.
        const next = node.splitText(codeEnd);
        next.before(document.createElement("br"));
        next.deleteData(0, 1);
      }
      const start = node === range.startContainer ? range.startOffset : 0;
      const end = node === range.endContainer ? range.endOffset : node.length;
      if (/[^ \t\r\n]/.test(node.data.slice(start, end))) parts.push(node);
    } else if (node instanceof Element && node.matches(`br, ${WHOLE}`)) parts.push(node);
    // What is parted on the way is visited, too.
    else for (const child of node.childNodes) visit(child);
  };
  surface.childNodes.forEach(visit);
  return parts;
}

/** The words that hold the caret. Where none do, empty ones mark its place. */
function wordsAt({ startContainer, startOffset: offset }: Range): Text {
  if (startContainer instanceof Text) return startContainer;
  let next = startContainer.childNodes[offset] ?? null;
  while (next?.firstChild && isBlock(next) && !(next as Element).matches(WHOLE)) next = next.firstChild;
  const mark = document.createTextNode("");
  (next?.parentNode ?? startContainer).insertBefore(mark, next);
  return mark;
}

/** Runs for the lines that the selection touches, and leaves it on the same words. */
export function changeLines(surface: HTMLElement, run: (lines: Line[]) => void): void {
  const range = selectionIn(surface);
  if (!range) return;
  let parts = selectedParts(surface, range);
  if (parts.length === 0) {
    range.collapse(true);
    parts = [wordsAt(range)];
  }
  const { startContainer, startOffset, endContainer, endOffset, collapsed } = range;
  const lines: Line[] = [];
  parts = parts.filter((part) => {
    if (lines.at(-1)?.some((node) => node.contains(part))) return !isBreak(part);
    const line = lineOf(part);
    // Of other lines, only the end is selected.
    return (!isBreak(part) || isEmpty(line)) && lines.push(line);
  });
  const [first, last] = [parts[0], parts.at(-1)];
  if (!first || !last) return;
  run(lines);
  const end = last === endContainer ? endOffset : (last as Text).length;
  // Only code shows a plain blank at its end: elsewhere Chrome loses the caret behind it, and all that is typed next.
  if (last instanceof Text && end === last.length && !last.parentElement!.closest("pre"))
    last.data = last.data.replace(/ $/, "\u00A0");
  const now = document.createRange();
  if (last instanceof Text) now.setEnd(last, end);
  else if (isBreak(last)) now.setEndBefore(last);
  else now.setEndAfter(last);
  if (collapsed) now.collapse(false);
  else if (first === startContainer) now.setStart(first, startOffset);
  else now.setStartBefore(first);
  if (last instanceof Text && !last.data) last.remove();
  getSelection()!.setBaseAndExtent(now.startContainer, now.startOffset, now.endContainer, now.endOffset);
}
