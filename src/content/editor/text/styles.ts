import { selectionIn } from "./caret";
import { isBlock, isBreak, wordsIn } from "./parts";

/** The selected words, parted from those beside them, and from the blanks around. */
export function selectedWords(surface: HTMLElement): Text[] {
  const range = selectionIn(surface);
  if (!range || range.collapsed) return [];
  const { startContainer: start, startOffset, endContainer: end, endOffset } = range;
  // No text is left empty: Firefox would lose the caret beside it.
  if (endOffset === 0) range.setEndBefore(end);
  else if (end instanceof Text && endOffset < end.length) end.splitText(endOffset);
  if (start instanceof Text && startOffset === start.length) range.setStartAfter(start);
  else if (start instanceof Text && startOffset > 0) range.setStart(start.splitText(startOffset), 0);
  const words = [...surface.childNodes]
    .filter((node) => range.intersectsNode(node))
    .flatMap(wordsIn)
    .filter((text) => text.data.trim() && range.intersectsNode(text));
  const [first, last] = [words[0], words.at(-1)];
  if (!first || !last) return [];
  const [blanks, { length }] = [first.data.search(/\S/), last.data.trimEnd()];
  if (length < last.length) last.splitText(length);
  if (blanks > 0) words[0] = first.splitText(blanks);
  return words;
}

/** Puts the words into new elements. Those that follow on each other share one, with the breaks between them. */
function dress(words: Text[], make: () => Element): Element[] {
  const made: Element[] = [];
  for (const text of words) {
    const row: ChildNode[] = [text];
    const above = made.at(-1);
    for (let { previousSibling: next } = text; next; next = next.previousSibling) {
      if (next === above) above.append(...row);
      if (!(next instanceof Text ? !next.data.trim() : isBreak(next))) break;
      row.unshift(next);
    }
    if (above?.contains(text)) continue;
    const element = make();
    text.before(element);
    element.append(text);
    made.push(element);
  }
  return made;
}

/** Takes the words out of all elements that `styles` names. What else stands in those stays as it is. */
function undress(surface: HTMLElement, words: Text[], styles: string): void {
  const chosen = new Set(words);
  for (const element of surface.querySelectorAll(styles)) {
    const inside = wordsIn(element);
    if (isBlock(element) || !inside.some((text) => chosen.has(text))) continue;
    element.replaceWith(...element.childNodes);
    dress(
      inside.filter((text) => !chosen.has(text)),
      () => element.cloneNode() as Element,
    );
  }
}

/** The selection stays on the words, whatever stands around them now. */
export function select(words: Text[]): void {
  const last = words.at(-1);
  if (last) getSelection()!.setBaseAndExtent(words[0]!, 0, last, last.length);
}

interface Style {
  /** The browser's name for letters to come. */
  command: "bold" | "italic";
  tag: "b" | "i";
  tags: string;
  /** Takes it from words that a heading or quote gives it to. */
  none: string;
  isOn: (style: CSSStyleDeclaration) => boolean;
}

const BOLD: Style = {
  command: "bold",
  tag: "b",
  tags: "b, strong",
  none: "font-weight: normal;",
  isOn: ({ fontWeight }) => Number(fontWeight) >= 600,
};
const ITALIC: Style = {
  command: "italic",
  tag: "i",
  tags: "i, em",
  none: "font-style: normal;",
  isOn: ({ fontStyle }) => fontStyle !== "normal",
};

function createPlain(style: string): Element {
  const plain = document.createElement("span");
  plain.style.cssText = style;
  return plain;
}

/** Gives the style to all selected words, or takes it from them where all have it. */
function toggle(surface: HTMLElement, { command, tag, tags, none, isOn }: Style): void {
  const words = selectedWords(surface);
  if (words.length === 0) return void document.execCommand(command);
  const hasStyle = (text: Text) => isOn(getComputedStyle(text.parentElement!));
  const isTaken = words.every(hasStyle);
  undress(surface, words, isTaken ? tags : `span[style="${none}"]`);
  dress(
    words.filter((text) => hasStyle(text) === isTaken),
    () => (isTaken ? createPlain(none) : document.createElement(tag)),
  );
  select(words);
}
export const toggleBold = (surface: HTMLElement) => toggle(surface, BOLD);
export const toggleItalic = (surface: HTMLElement) => toggle(surface, ITALIC);

/** How words look; paragraphs, headings and links stay. */
const LOOKS =
  "b, strong, i, em, u, s, strike, del, ins, sub, sup, small, big, font, tt, kbd, samp, var, mark, span, code:not(pre *)";

export function removeFormat(surface: HTMLElement): void {
  const words = selectedWords(surface);
  if (words.length === 0) return void document.execCommand("removeFormat");
  undress(surface, words, LOOKS);
  select(words);
}

export function highlight(surface: HTMLElement): void {
  const words = selectedWords(surface);
  if (!words.every((text) => text.parentElement!.closest("mark"))) {
    undress(surface, words, LOOKS);
    const marks = dress(words, () =>
      Object.assign(document.createElement("mark"), { className: "editor-mark" }),
    );
    // Blanks behind the words aren't marked.
    for (const mark of marks) {
      const last = mark.lastChild as Text;
      if (/\s$/.test(last.data)) mark.after(last.splitText(last.data.trimEnd().length));
    }
    select(words);
  }
  const selection = getSelection();
  if (selection?.rangeCount) selection.collapseToEnd();
}
