import { caretRangeAtPoint } from "./caretRange";

/** Pictures and recordings stand in the text as one piece: the caret can't enter them. */
const PIECE = ".editor-image-wrapper, .editor-audio-wrapper";
export const CLIP = ".editor-audio-wrapper";
const NEW_PIECE = "data-new-embed";

const svg = (size: number, shapes: string) =>
  `<svg width="${size}" height="${size}" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">${shapes}</svg>`;
const NOTE = svg(20, '<path d="M9 3v10.6a4 4 0 1 0 2 3.4V7h6V3z"></path>');
export const PLAY_GLYPH = svg(20, '<path d="M8 5v14l11-7z"></path>');
export const PAUSE_GLYPH = svg(20, '<path d="M6 5h4v14H6zM14 5h4v14h-4z"></path>');

function createBox(className?: string): HTMLElement {
  const box = document.createElement("div");
  if (className) box.className = className;
  return box;
}

function createPiece(className: string): HTMLElement {
  const piece = createBox(className);
  piece.contentEditable = "false";
  return piece;
}

export function createImageEmbed(src: string): HTMLElement {
  const image = document.createElement("img");
  image.src = src;
  image.className = "editor-image";
  image.dataset.resizable = "true";
  image.style.cssText = "width: 300px; max-width: 100%; height: auto;";
  const piece = createPiece("editor-image-wrapper");
  piece.append(image);
  return piece;
}

/** `src` is the recording's media path, never an address. */
export function createAudioEmbed(src: string, name: string): HTMLElement {
  const piece = createPiece("editor-audio-wrapper");
  piece.dataset.audioSrc = src;
  piece.dataset.audioName = name;
  const icon = createBox();
  const label = createBox();
  const button = createBox("audio-play-btn");
  icon.innerHTML = NOTE;
  label.textContent = name;
  button.innerHTML = PLAY_GLYPH;
  piece.append(icon, label, button);
  return piece;
}

export function createEmptyLine(): HTMLElement {
  const line = document.createElement("p");
  line.append(document.createElement("br"));
  return line;
}

const pieceAround = (node: Node, selector: string) =>
  (node instanceof Element ? node : node.parentElement)?.closest(selector);

/** The selection, when it lies in the surface. It stays true while the text changes. */
export function selectionIn(surface: HTMLElement): Range | null {
  const selection = getSelection();
  return selection?.rangeCount && surface.contains(selection.anchorNode)
    ? selection.getRangeAt(0).cloneRange()
    : null;
}

export function select(range: Range | null): void {
  const selection = getSelection();
  selection?.removeAllRanges();
  if (range) selection?.addRange(range);
}

/** Changes the surface without its telling that it was written in. */
export function quietly(surface: HTMLElement, change: () => void): void {
  const silence = (event: Event) => event.stopImmediatePropagation();
  surface.addEventListener("input", silence, true);
  change();
  surface.removeEventListener("input", silence, true);
}

/** Puts the piece where the caret goes with `range`, through the browser's own editing. */
function place(surface: HTMLElement, embed: HTMLElement, range: Range, after: string): boolean {
  const around = pieceAround(range.startContainer, PIECE);
  if (around && surface.contains(around)) {
    range.setStartAfter(around);
    range.collapse(true);
  }
  select(range);
  quietly(surface, () =>
    document.execCommand("insertHTML", false, `<div ${NEW_PIECE} contenteditable="false"></div>${after}`),
  );
  const piece = surface.querySelector(`[${NEW_PIECE}]`);
  if (!piece) return false;
  // Filled only now: inserting drops styles that repeat the style sheet.
  for (const name of piece.getAttributeNames()) piece.removeAttribute(name);
  for (const { name, value } of embed.attributes) piece.setAttribute(name, value);
  piece.append(...embed.childNodes);
  return true;
}

function endOf(surface: HTMLElement): Range {
  const range = document.createRange();
  range.selectNodeContents(surface);
  range.collapse(false);
  return range;
}

/**
 * Puts a picture or recording into the text, in place of what the range holds, or at the end; an empty line
 * follows, and takes the caret. Paragraphs are parted properly, and undo takes everything out again.
 */
export function placeEmbed(surface: HTMLElement, embed: HTMLElement, range: Range | null): void {
  const isThere = place(surface, embed, range ?? endOf(surface), "<p><br></p>");
  if (!isThere) surface.append(embed, createEmptyLine());
}

function keepCaret(surface: HTMLElement, change: () => void): void {
  const caret = selectionIn(surface);
  const hadFocus = surface.contains(document.activeElement);
  change();
  select(caret);
  if (!hadFocus) surface.blur();
}

/** The same at a point of the screen, else at the selection. The caret stays where it was. */
export function insertEmbedAtPoint(
  surface: HTMLElement,
  embed: HTMLElement,
  report: (html: string) => void,
  x?: number,
  y?: number,
): void {
  const atPoint = x === undefined || y === undefined ? null : caretRangeAtPoint(x, y);
  const range = atPoint && surface.contains(atPoint.startContainer) ? atPoint : selectionIn(surface);
  range?.collapse(false);
  keepCaret(surface, () => placeEmbed(surface, embed, range));
  report(surface.innerHTML);
}

/** Carries a piece to another place of the text. */
export function moveEmbed(surface: HTMLElement, embed: HTMLElement, range: Range): void {
  const copy = embed.cloneNode(true) as HTMLElement;
  range.collapse(false);
  keepCaret(surface, () => {
    if (place(surface, copy, range, "")) embed.remove();
  });
}
