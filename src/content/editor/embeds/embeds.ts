import { caretIn, putCaret, putCaretAt } from "../text/caret";
import { caretRangeAtPoint } from "./caretRange";
import { addLineAfter, type Gap, gapAt, partLines, rangeAtEnd } from "../text/parting";

export const CLIP = ".editor-audio-wrapper";

const svg = (size: number, shapes: string) =>
  `<svg width="${size}" height="${size}" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">${shapes}</svg>`;
const NOTE = svg(20, '<path d="M9 3v10.6a4 4 0 1 0 2 3.4V7h6V3z"></path>');
/** The style sheet draws a pause in its place while the recording plays. */
const PLAY_GLYPH = svg(20, '<path d="M8 5v14l11-7z"></path>');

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

/** The selection, when it lies in the surface. It stays true while the text changes. */
export function selectionIn(surface: HTMLElement): Range | null {
  const selection = getSelection();
  if (!selection?.rangeCount || !surface.contains(selection.anchorNode)) return null;
  const { startContainer, startOffset, endContainer, endOffset } = selection.getRangeAt(0);
  // Not a copy: once its end moves, Firefox leaves words out of it.
  const range = document.createRange();
  range.setStart(startContainer, startOffset);
  range.setEnd(endContainer, endOffset);
  return range;
}

/**
 * Puts a picture or recording into the text, in place of what the range holds, or at the end; an empty line
 * follows, and takes the caret.
 */
export function placeEmbed(surface: HTMLElement, embed: HTMLElement, range: Range | null): void {
  const gap = gapAt(surface, range ?? rangeAtEnd(surface));
  putCaretAt(putInto(partLines(surface, gap), embed), 0);
}

function putInto({ parent, next }: Gap, embed: HTMLElement): HTMLElement {
  parent.insertBefore(embed, next);
  return addLineAfter(embed);
}

/** Puts something where the range begins. The caret stays, and a text without it doesn't call the keyboard up. */
function withoutCaret(surface: HTMLElement, range: Range, put: (gap: Gap) => HTMLElement): void {
  const hadFocus = surface.contains(document.activeElement);
  const gap = gapAt(surface, range);
  const caret = caretIn(surface);
  const line = put(partLines(surface, gap));
  if (caret && !putCaret(surface, caret)) putCaretAt(line, 0);
  if (!hadFocus) surface.blur();
}

/** The same at a point of the screen, else at the selection. The caret stays where it was. */
export function insertEmbedAtPoint(surface: HTMLElement, embed: HTMLElement, x?: number, y?: number): void {
  const atPoint = x === undefined || y === undefined ? null : caretRangeAtPoint(x, y);
  const isInside = atPoint && surface.contains(atPoint.startContainer);
  const range = (isInside ? atPoint : selectionIn(surface)) ?? rangeAtEnd(surface);
  range.collapse(false);
  withoutCaret(surface, range, (gap) => putInto(gap, embed));
}

/** Carries a piece to another place of the text. */
export function moveEmbed(surface: HTMLElement, embed: HTMLElement, range: Range): void {
  range.collapse(false);
  withoutCaret(surface, range, ({ parent, next }) => {
    if (next !== embed) parent.insertBefore(embed, next);
    return embed;
  });
}
