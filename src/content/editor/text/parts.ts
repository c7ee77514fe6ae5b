/** What a text is made of. All that the editor asks about lines, pieces and blanks is answered by these. */

/** Pictures and recordings stand in the text as one piece: the caret can't enter them. */
export const PIECE = ".editor-image-wrapper, .editor-audio-wrapper";
/** No words of the text stand in these. */
export const WHOLE = `${PIECE}, hr, img, svg, video, audio, input`;
export const LIST = "ul, ol";
export const CELL = "td, th";
/** These hold lines of their own and aren't parted. */
export const ROOM = `li, ${CELL}`;

const BLOCK =
  "p, div, h1, h2, h3, h4, h5, h6, ul, ol, li, dl, dt, dd, pre, blockquote, table, thead, tbody, tfoot, tr, td, th, caption, hr, section, article, main, header, footer, nav, aside, figure, figcaption, address, details, summary, form, fieldset, center";

export const elementOf = (node: Node): Element => (node instanceof Element ? node : node.parentElement!);

const holds = (node: Node, parts: string): boolean =>
  node instanceof Element && (node.matches(parts) || node.querySelector(parts) !== null);

/** A line ends before and behind it. Google Docs puts all lines into one `<b>`: that is such a block, too. */
export const isBlock = (node: Node | null): boolean => node !== null && holds(node, BLOCK);
export const isBreak = (node: Node | null): node is HTMLBRElement => node instanceof HTMLBRElement;
export const isWhole = (node: Node | null): boolean => node instanceof Element && node.matches(WHOLE);

/** Behind these one writes on, and not in them. */
export const isWrittenBehind = (node: Node) => node instanceof Element && node.matches(`${WHOLE}, br, table`);

/**
 * Around a line nobody sees it or can write there: blanks of the markup, a list without points, what a heading has left
 * behind. Between words, a blank is one of theirs.
 */
export const isBlank = (node: Node): boolean =>
  /^[ \t\r\n]*$/.test(node.textContent!) && !holds(node, `${WHOLE}, br, table, li, pre`);

/** Elsewhere, browsers leave out blanks at a line's border, and all but one between words. */
export const showsBlanks = (node: Node): boolean =>
  /^(pre|break-spaces)/.test(getComputedStyle(elementOf(node)).whiteSpace);

/** Words, or what somebody has put among them. A break alone is nothing. */
export const hasContent = (node: Node): boolean => node.textContent !== "" || holds(node, `${WHOLE}, table`);

/** The words below the node. Pictures and recordings have none of the text's. */
export function wordsIn(node: Node): Text[] {
  if (node instanceof Text) return node.data ? [node] : [];
  return isWhole(node) ? [] : [...node.childNodes].flatMap(wordsIn);
}
