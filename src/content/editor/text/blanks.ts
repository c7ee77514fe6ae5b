import { besideInLine } from "./lines";
import { isBreak, showsBlanks } from "./parts";

/** A held one is seen everywhere, but no line wraps there. */
const HELD = "\u00A0";

function putBlank(text: Text, at: number, blank: string): void {
  // In this order, a selection that begins behind it stays the same.
  text.insertData(at, blank);
  text.deleteData(at + 1, 1);
}

/** Browsers don't show plain blanks at a line's border, nor two in a row. */
export function keepBlanks(mark: Text): void {
  if (!mark.isConnected || showsBlanks(mark)) return;
  const [before, after] = [besideInLine(mark, true), besideInLine(mark, false)];
  const isEnd = !after || isBreak(after);
  if (before instanceof Text && before.data.endsWith(" ") && (isEnd || /^\s/.test(after.textContent!)))
    putBlank(before, before.length - 1, HELD);
  if (after instanceof Text && after.data.startsWith(" ") && !before) putBlank(after, 0, HELD);
}

/** Where no other plain one stands beside it, and no line's border, a plain one is enough. */
function freeBlank(text: Text, at: number): void {
  if (!text.isConnected || text.data[at] !== HELD) return;
  const before = text.data.slice(0, at) || besideInLine(text, true)?.textContent;
  const after = text.data.slice(at + 1) || besideInLine(text, false)?.textContent;
  if (/[^ \t\r\n]$/.test(before ?? "") && /^[^ \t\r\n]/.test(after ?? "")) putBlank(text, at, " ");
}

/**
 * Where all of a bold word, a link … goes or is written anew, Firefox would take the blanks beside it along. They are
 * held, and the answer frees them once it is done.
 */
export function holdBlanksBeside(gone: AbstractRange): () => void {
  const { startContainer: first, startOffset, endContainer: last, endOffset } = gone;
  if (!navigator.userAgent.includes("Firefox")) return () => undefined;
  if (!(first instanceof Text && last instanceof Text) || showsBlanks(last)) return () => undefined;
  const isAll = endOffset === last.length && (startOffset === 0 || first !== last);
  const before = isAll && (startOffset > 0 ? first : besideInLine(first, true));
  const after = isAll && besideInLine(last, false);
  const held: [Text, number][] = [];
  if (before instanceof Text && before.data.endsWith(" ")) held.push([before, before.length - 1]);
  if (after instanceof Text && after.data.startsWith(" ")) held.push([after, 0]);
  for (const [text, at] of held) putBlank(text, at, HELD);
  return () => held.forEach(([text, at]) => freeBlank(text, at));
}

const freed = (words: string) => words.replaceAll(HELD, " ");

/**
 * Writes a line as if it were typed. Over words of a link, highlight or code, its first blank would make Chrome go on
 * beside them. So all are held until they stand there.
 */
export function writeLine(line: string): void {
  const held = getSelection()!.isCollapsed ? line : line.replaceAll(" ", HELD);
  document.execCommand("insertText", false, held);
  const { focusNode: text, focusOffset: end } = getSelection()!;
  const start = end - line.length;
  if (held === line || !(text instanceof Text) || freed(text.data.slice(start, end)) !== freed(line)) return;
  // In this order, the caret stays behind it.
  text.insertData(start, showsBlanks(text) ? line : line.replaceAll(/^ | $/g, HELD));
  text.deleteData(end, line.length);
  freeBlank(text, start);
  freeBlank(text, end - 1);
}
