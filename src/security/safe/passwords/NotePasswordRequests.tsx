/** Draws the questions for note passwords. The window has it once, at its end. */
export function NotePasswordRequests() {
  return null;
}
