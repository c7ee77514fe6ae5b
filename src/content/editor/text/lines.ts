import { putCaretAt } from "./caret";
import { elementOf, isBlank, isBlock, isBreak, PIECE, ROOM, showsBlanks } from "./parts";

/** Words in a row, between blocks and breaks, with the break that ends them. Or a picture or rule on its own. */
export type Line = [ChildNode, ...ChildNode[]];

export const isEmptyLine = (line: Line) => line.every((node) => isBreak(node) || isBlank(node));

/** Nothing but their rows may stand in these. */
const FRAME = "table, thead, tbody, tfoot, tr, colgroup";

/** Takes the node out of what holds it: what stood behind it goes on below, in a copy. */
function liftOut(node: ChildNode): void {
  const outer = node.parentElement!;
  if (outer.matches(FRAME)) return outer.after(node);
  const behind: ChildNode[] = [];
  for (let next = node.nextSibling; next; next = next.nextSibling) behind.push(next);
  const rest = outer.cloneNode() as Element;
  // First into the page, then filled: what happens outside the page isn't noted, and couldn't be undone.
  outer.after(node, rest);
  rest.append(...behind);
  // An empty half goes, but no mark that somebody has put into it.
  for (const half of [outer, rest])
    if ([...half.childNodes].every(isBlank)) half.replaceWith(...half.childNodes);
}

/** Takes the node out of all around it that `shells` names. */
export function leave<Part extends ChildNode>(node: Part, shells: string): Part {
  while (node.parentElement!.matches(shells)) liftOut(node);
  return node;
}

/** Takes the node out of all lines, up to the point or cell that holds it: `room` says what isn't parted. */
export const leaveLines = <Part extends ChildNode>(node: Part, room: string): Part =>
  leave(node, `:not(${room}, [contenteditable])`);

/** The next one that somebody can see. */
export function seenBeside(node: ChildNode, isBefore = false): ChildNode | null {
  const next = isBefore ? node.previousSibling : node.nextSibling;
  return next && isBlank(next) ? seenBeside(next, isBefore) : next;
}

/** What one sees there or further on, up to the end of the line. The break that ends a line belongs to it. */
function seenInLine(next: ChildNode | null, parent: Element, isBefore: boolean): ChildNode | null {
  if (!next) return isBlock(parent) ? null : besideInLine(parent, isBefore);
  if (isBlock(next) || (isBefore && isBreak(next))) return null;
  if (!isBlank(next) || (next.textContent && showsBlanks(next))) return next;
  // Blanks are seen only between words.
  const beyond = besideInLine(next, isBefore);
  return beyond && !isBreak(beyond) && next.textContent ? next : beyond;
}

/** What stands next to the node in its line; nothing at the line's border. */
export const besideInLine = (node: ChildNode, isBefore: boolean): ChildNode | null =>
  seenInLine(isBefore ? node.previousSibling : node.nextSibling, node.parentElement!, isBefore);

/** The same for a caret. Among letters it is their own text. */
export function besideCaret({ startContainer: node, startOffset: offset }: Range, isBefore: boolean) {
  if (node instanceof Text) {
    const words = isBefore ? node.data.slice(0, offset) : node.data.slice(offset);
    if (/[^ \t\r\n]/.test(words) || (words && showsBlanks(node))) return node;
    const beyond = besideInLine(node, isBefore);
    return words && beyond && !isBreak(beyond) ? node : beyond;
  }
  return seenInLine(node.childNodes[isBefore ? offset - 1 : offset] ?? null, node as Element, isBefore);
}

/** Code ends its rows by "\n": the next one, or the last one before, becomes a break, which ends lines everywhere. */
export function endRow(from: ChildNode, isBefore = false): void {
  const code = elementOf(from).closest("pre");
  if (!code) return;
  const parts = document.createTreeWalker(code);
  parts.currentNode = from;
  const goOn = () => (isBefore ? parts.previousNode() : parts.nextNode());
  for (let part = isBefore ? goOn() : from; part && !isBreak(part); part = goOn()) {
    if (!(part instanceof Text)) continue;
    const end = isBefore ? part.data.lastIndexOf("\n") : part.data.indexOf("\n");
    if (end < 0) continue;
    const next = part.splitText(end);
    next.before(document.createElement("br"));
    next.deleteData(0, 1);
    return;
  }
}

/** The bold words, link … around it, as they stand in their block. */
export const topOf = (part: ChildNode): ChildNode =>
  isBlock(part.parentNode) ? part : topOf(part.parentElement!);

/** Bold words, a link … that go on over several lines become some for each line. */
function partByBreaks(styled: ChildNode | null): void {
  if (!(styled instanceof Element) || isBlock(styled)) return;
  // From the last, or each would move all the lines below it.
  for (const end of [...styled.querySelectorAll("br")].reverse())
    while (!isBlock(end.parentNode)) liftOut(end);
}

/** The line that holds these words, this break or picture. */
export function lineOf(part: ChildNode): Line {
  if (isBlock(part)) return [part];
  endRow(part);
  endRow(part, true);
  partByBreaks(topOf(part));
  const goesOn = (next: ChildNode | null) => next !== null && !isBlock(next) && !isBreak(next);
  let node = topOf(part);
  partByBreaks(node.previousSibling);
  while (goesOn(node.previousSibling)) {
    node = node.previousSibling!;
    partByBreaks(node.previousSibling);
  }
  const line: Line = [node];
  while (!isBreak(node)) {
    partByBreaks(node.nextSibling);
    if (!node.nextSibling || isBlock(node.nextSibling)) break;
    line.push((node = node.nextSibling));
  }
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
  if (isEmptyLine(line) && !isBreak(end)) element.append(document.createElement("br"));
  if (!isEmptyLine(line) && isBreak(end)) end.remove();
  // What was centred stays so.
  for (const { name: of, value } of old.matches("p, h1, h2, h3, li") ? old.attributes : [])
    if (/^(style|dir|align)$/.test(of)) element.setAttribute(of, value);
  return element;
}

/** An empty text, which keeps the place while all around it changes. Nothing can stand within a picture. */
export function markPlace(node: Node, offset: number): Text {
  const mark = document.createTextNode("");
  const piece = elementOf(node).closest(PIECE);
  if (piece) piece.after(mark);
  else if (!(node instanceof Text)) node.insertBefore(mark, node.childNodes[offset] ?? null);
  else if (offset === 0) node.before(mark);
  else if (offset === node.length) node.after(mark);
  else node.splitText(offset).before(mark);
  return mark;
}

/** The caret takes the mark's place. Letters go on in the text beside it. */
export function putCaretFor(mark: Text): void {
  const [before, after] = [besideInLine(mark, true), besideInLine(mark, false)];
  const parent = mark.parentNode!;
  const index = [...parent.childNodes].indexOf(mark);
  mark.remove();
  if (before instanceof Text) putCaretAt(before);
  else if (after instanceof Text) putCaretAt(after, 0);
  else putCaretAt(parent, index);
}

/** Puts blocks in the mark's place, between the halves of its line. */
export function putBlocks(mark: Text, blocks: ChildNode[], room = ROOM): void {
  const end = besideInLine(mark, false);
  if (isBreak(end)) end.remove();
  leaveLines(mark, room).replaceWith(...blocks);
}

/** Two of the same kind, with nothing between them, become one. Answers the lower one, or the only one. */
function joinBelow(upper: Element): Element {
  const lower = seenBeside(upper);
  if (!(lower instanceof Element) || lower.localName !== upper.localName) return upper;
  const isEnded = isBreak(upper.lastChild) || (upper.matches("pre") && upper.textContent.endsWith("\n"));
  if (!isEnded && ![upper.lastChild, lower.firstChild].some(isBlock))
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

export function createLine(): HTMLElement {
  const line = document.createElement("p");
  line.append(document.createElement("br"));
  return line;
}

/** An empty line after the block, to write on. */
export function addLineAfter(block: ChildNode): HTMLElement {
  const line = createLine();
  block.after(line);
  return line;
}

export function addLineBefore(block: ChildNode): HTMLElement {
  const line = createLine();
  block.before(line);
  return line;
}
