import { caretIn, putCaret, putCaretAt, rangeAtEnd, selectionIn } from "../text/caret";
import { putCaretAtEnd } from "../text/closedBlock";
import { takeOut } from "../text/deleting";
import { addLineAfter, markPlace, putBlocks } from "../text/lines";
import { caretRangeAtPoint } from "./caretRange";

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

/**
 * Puts a picture or recording into the text, in place of what the range holds, or at the end; an empty line
 * follows, and takes the caret.
 */
export function placeEmbed(surface: HTMLElement, embed: HTMLElement, range: Range | null): void {
  putBlocks(takeOut(surface, range ?? rangeAtEnd(surface)), [embed]);
  putCaretAt(addLineAfter(embed), 0);
}

/** Puts it where the range ends. The caret stays, and a text without it doesn't call the keyboard up. */
function putWithoutCaret(surface: HTMLElement, embed: HTMLElement, range: Range, isNew: boolean): void {
  const hadFocus = surface.contains(document.activeElement);
  const mark = markPlace(range.endContainer, range.endOffset);
  const caret = caretIn(surface);
  putBlocks(mark, [embed]);
  const line = isNew ? addLineAfter(embed) : embed;
  if (caret && !putCaret(surface, caret)) putCaretAtEnd(line);
  if (!hadFocus) surface.blur();
}

/** The same at a point of the screen, else at the selection. The caret stays where it was. */
export function insertEmbedAtPoint(surface: HTMLElement, embed: HTMLElement, x?: number, y?: number): void {
  const atPoint = x === undefined || y === undefined ? null : caretRangeAtPoint(x, y);
  const isInside = atPoint && surface.contains(atPoint.startContainer);
  const range = (isInside ? atPoint : selectionIn(surface)) ?? rangeAtEnd(surface);
  putWithoutCaret(surface, embed, range, true);
}

/** Carries a piece to another place of the text. */
export const moveEmbed = (surface: HTMLElement, embed: HTMLElement, to: Range) =>
  putWithoutCaret(surface, embed, to, false);
