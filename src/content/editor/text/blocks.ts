import { putCaretAt, putCaretBehind, selectionIn } from "./caret";
import {
  addLineAfter,
  besideInLine,
  joinNeighbours,
  leave,
  leaveLines,
  type Line,
  markPlace,
  putBlocks,
  putCaretFor,
  seenBeside,
  wrap,
  wrapLine,
} from "./lines";
import { CELL, isBlock, isBreak, LIST, ROOM, WHOLE } from "./parts";
import { changeLines } from "./selectedLines";
import { select, selectedWords } from "./styles";

export type Block = "p" | "h1" | "h2" | "h3" | "pre" | "blockquote";

/** A line leaves these when it becomes another one, but not the point or cell that it stands in. */
const SHELL = `p, div:not([contenteditable]), h1, h2, h3, h4, h5, h6, pre, dl, dt, dd, ${LIST}`;

/** The point of a list that holds the line. */
function pointOf([{ parentElement: parent }]: Line): Element | null {
  const room = parent!.closest(`${ROOM}, [contenteditable]`);
  return room?.matches("li") ? room : null;
}

/** The list around the line, if all its points are among these. */
function wholeList(line: Line, points: Set<Element | null>): Element | null {
  const list = pointOf(line)?.closest(`:is(${LIST}):not(li *)`) ?? null;
  return list && [...list.querySelectorAll("li")].every((point) => points.has(point)) ? list : null;
}

export function formatBlock(surface: HTMLElement, block: Block): void {
  const isJoining = block === "pre" || block === "blockquote";
  changeLines(surface, (lines) => {
    const points = new Set(lines.map(pointOf));
    for (const line of lines.reverse()) {
      // Words in a quote stay there when they are quoted once more.
      if (isBlock(line[0]) || (isJoining && line[0].parentElement!.closest(block))) continue;
      const list = wholeList(line, points);
      const made = isJoining && list ? wrap([list], block) : wrapLine(line, block);
      leave(made, `${SHELL}, blockquote`);
      if (isJoining) joinNeighbours(made);
      else if (list) leave(list, "pre, blockquote");
    }
  });
}

/** The point whose bullet or number stands beside the line. */
function pointBegunBy(line: Line): Element | null {
  const point = pointOf(line);
  if (!point) return null;
  const above = document.createRange();
  above.setStart(point, 0);
  above.setEndBefore(line[0]);
  return String(above).trim() ? null : point;
}

/** Lines become points of a list, or plain lines again, where all of them are points of such a list. */
export function insertList(surface: HTMLElement, isNumbered: boolean): void {
  const name = isNumbered ? "ol" : "ul";
  changeLines(surface, (lines) => {
    const words = lines.filter(([node]) => !isBlock(node));
    const points = new Set(lines.map(pointBegunBy).filter((point) => point !== null));
    const bare = words.filter((line) => !points.has(pointOf(line)!));
    const others = [...points].filter((point) => point.parentElement!.localName !== name);
    for (const line of bare.reverse()) joinNeighbours(wrap([leave(wrapLine(line, "li"), SHELL)], name));
    for (const point of others.reverse()) joinNeighbours(wrap([leave(point, LIST)], name));
    if (bare.length + others.length > 0) return;
    for (const line of words) if (line[0].parentElement!.matches("li")) wrapLine(line, "p");
    for (const point of [...points].reverse()) {
      const last = leave(point, LIST).lastElementChild;
      point.replaceWith(...point.childNodes);
      if (last?.matches(LIST)) joinNeighbours(last);
    }
  });
}

/** The selected words become code, without their styles: one block for all lines that follow on each other. */
export function insertCodeBlock(surface: HTMLElement): void {
  const words = selectedWords(surface);
  const [first, last] = [words[0], words.at(-1)];
  if (!first || !last) return;
  select(words);
  // What else stands in their lines goes on above and below.
  const above = document.createElement("br");
  if (besideInLine(first, true)) first.before(above);
  const behind = besideInLine(last, false);
  if (behind && !isBreak(behind)) last.after(document.createElement("br"));
  changeLines(surface, (lines) => {
    const room = lines.length === 1 ? ROOM : CELL;
    let below: Element | undefined;
    // From the last, or each would move all the lines below it.
    for (const line of lines.reverse()) {
      if (isBlock(line[0])) continue;
      const code = wrapLine(line, "code");
      for (const style of code.querySelectorAll(`:not(${WHOLE}, :is(${WHOLE}) *)`))
        style.replaceWith(...style.childNodes);
      const block = leaveLines(wrap([code], "pre"), room);
      if (below && seenBeside(block) === below.parentElement) {
        below.prepend(...code.childNodes, "\n");
        block.remove();
      } else below = code;
    }
  });
  above.remove();
  getSelection()!.collapseToEnd();
}

/** A rule below what is selected. */
export function insertRule(surface: HTMLElement): void {
  const range = selectionIn(surface);
  if (!range) return;
  const rule = document.createElement("hr");
  const place = markPlace(range.endContainer, range.endOffset);
  const behind = besideInLine(place, false);
  const rest = document.createTextNode("");
  if (behind && !isBreak(behind)) behind.before(rest);
  putBlocks(place, [rule]);
  // One writes on below it: in what was parted from the line, else in a new one. The text's end needs none.
  if (rest.isConnected) putCaretFor(rest);
  else if (rule.nextSibling) putCaretAt(addLineAfter(rule), 0);
  else putCaretBehind(rule);
}
