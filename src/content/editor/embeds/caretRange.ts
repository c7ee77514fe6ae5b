/** The place in the text under a point of the screen. */
export function caretRangeAtPoint(x: number, y: number): Range | null {
  // Some web views know only the one, some only the other.
  const { caretRangeFromPoint, caretPositionFromPoint } = document as Partial<Document>;
  if (caretRangeFromPoint) return caretRangeFromPoint.call(document, x, y);
  const position = caretPositionFromPoint?.call(document, x, y);
  if (!position) return null;
  const range = document.createRange();
  range.setStart(position.offsetNode, position.offset);
  return range;
}
