import { changeLines, isBlock, joinNeighbours, type Line, leave, wrap, wrapLine } from "./lines";

export type Block = "p" | "h1" | "h2" | "h3" | "pre" | "blockquote";

/** A line leaves these when it becomes another one, but not the point or cell that it stands in. */
const SHELL = "p, div:not([contenteditable]), h1, h2, h3, h4, h5, h6, pre, dl, dt, dd, ul, ol";
const LIST = "ul, ol";

/** The point of a list that holds the line. */
function pointOf([{ parentElement: parent }]: Line): Element | null {
  const room = parent!.closest("li, td, th, [contenteditable]");
  return room?.matches("li") ? room : null;
}

/** The list around the line, if all its points are among these. */
function wholeList(line: Line, points: Set<Element | null>): Element | null {
  const list = pointOf(line)?.closest(":is(ul, ol):not(li *)") ?? null;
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
