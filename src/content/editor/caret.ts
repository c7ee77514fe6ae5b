/** Both ends of the selection, as the browser names them: anchor and focus. */
export type Caret = readonly [anchor: Node, anchorOffset: number, focus: Node, focusOffset: number];

/** Where the caret stands in the surface, or what is selected there. */
export function caretIn(surface: HTMLElement): Caret | null {
  const { anchorNode, anchorOffset, focusNode, focusOffset } = getSelection() ?? {};
  return surface.contains(anchorNode ?? null) && surface.contains(focusNode ?? null)
    ? [anchorNode!, anchorOffset!, focusNode!, focusOffset!]
    : null;
}

const lengthOf = (node: Node) => (node instanceof CharacterData ? node.length : node.childNodes.length);

/** False when what it stood in is gone. */
export function putCaret(surface: HTMLElement, caret: Caret | null): boolean {
  if (!caret) return false;
  const [anchor, anchorOffset, focus, focusOffset] = caret;
  if (!surface.contains(anchor) || !surface.contains(focus)) return false;
  getSelection()?.setBaseAndExtent(
    anchor,
    Math.min(anchorOffset, lengthOf(anchor)),
    focus,
    Math.min(focusOffset, lengthOf(focus)),
  );
  return true;
}

export const putCaretAt = (node: Node, offset = lengthOf(node)) => getSelection()?.collapse(node, offset);

/** Behind these one writes on, and not in them. */
const WRITTEN_BEHIND = "[contenteditable=false], img, br, hr, table";

/** Where writing goes on at the node's end: in its last line, or in what stands there without one. */
export function lastText(node: Node): Node {
  let last = node;
  while (last.lastChild && !(last.lastChild as Element).matches?.(WRITTEN_BEHIND)) last = last.lastChild;
  return last;
}

export const isSameCaret = (a: Caret | null, b: Caret | null) =>
  a !== null && b !== null && a.every((part, index) => part === b[index]);
