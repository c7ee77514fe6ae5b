import { selectionIn } from "./caret";
import { endRow, isEmptyLine, type Line, lineOf } from "./lines";
import { isBlock, isBreak, isWhole } from "./parts";

/** The selected words, breaks and pictures. */
function selectedParts(surface: HTMLElement, range: Range): ChildNode[] {
  const parts: ChildNode[] = [];
  const visit = (node: ChildNode): void => {
    if (!range.intersectsNode(node)) return;
    if (node instanceof Text) {
      endRow(node);
      // The rows above the selection were parted from it just now.
      if (!range.intersectsNode(node)) return;
      const start = node === range.startContainer ? range.startOffset : 0;
      const end = node === range.endContainer ? range.endOffset : node.length;
      if (/[^ \t\r\n]/.test(node.data.slice(start, end))) parts.push(node);
    } else if (isBreak(node) || isWhole(node)) parts.push(node);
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
  while (next?.firstChild && isBlock(next) && !isWhole(next)) next = next.firstChild;
  const mark = document.createTextNode("");
  (next?.parentNode ?? startContainer).insertBefore(mark, next);
  return mark;
}

/** Runs for the lines that the selection touches, and leaves it on the same words. */
export function changeLines(surface: HTMLElement, run: (lines: Line[]) => void): void {
  const range = selectionIn(surface);
  if (!range) return;
  let parts = selectedParts(surface, range);
  // Who selects all means what is written, and not the empty line at the end.
  const isAll = range.endContainer === surface && parts.some((part) => part instanceof Text);
  if (isAll) parts = parts.slice(0, parts.findLastIndex((part) => !isBreak(part)) + 1);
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
    return (!isBreak(part) || isEmptyLine(line)) && lines.push(line);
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
