import type { Draft, OpenedNote } from "./draft";

/** What is being typed: a new note, or one that is edited. */
export interface Typing {
  newNote: Draft | null;
  opened: OpenedNote | null;
}

let left: Typing | null = null;
let isForgotten = false;

const warn = (event: BeforeUnloadEvent) => event.preventDefault();

function keep(typing: Typing | null): void {
  left = typing;
  if (left) window.addEventListener("beforeunload", warn);
  else window.removeEventListener("beforeunload", warn);
}

/**
 * Somebody has left the Safe, and what they typed couldn't be saved. It waits, in memory only, until the Safe
 * is open again.
 */
export function leaveTyping(typing: Typing): void {
  if (!isForgotten) keep(typing);
}

export function takeLeftTyping(): Typing | null {
  const taken = left;
  keep(null);
  isForgotten = false;
  return taken;
}

/**
 * Nothing that was typed comes back: its writer has agreed, or the Safe was erased by somebody who may not
 * know its password.
 */
export function forgetLeftTyping(): void {
  keep(null);
  isForgotten = true;
}
