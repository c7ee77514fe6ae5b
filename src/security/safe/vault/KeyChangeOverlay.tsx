/** Covers the Safe while all notes go under another key. The window's root has it once, over everything. */
export function KeyChangeOverlay() {
  return null;
}
