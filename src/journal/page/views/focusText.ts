import { type RefObject, useEffect, useRef } from "react";
import { useJournalPage } from "../context";

/** Puts the caret behind what is written already: in the free text, or in the first answer. */
export function focusText(page: HTMLElement | null): void {
  const field = page?.querySelector<HTMLElement>("textarea:enabled, [role=textbox][contenteditable=true]");
  if (!field) return;
  field.focus();
  if (field instanceof HTMLTextAreaElement) field.setSelectionRange(field.value.length, field.value.length);
  else {
    const selection = getSelection();
    selection?.selectAllChildren(field);
    selection?.collapseToEnd();
  }
}

/** Who presses "Edit" writes next: the focus must not stay on the button. */
export function useCaretInText(page: RefObject<HTMLElement | null>): void {
  const { turn, isLocked, loadState } = useJournalPage();
  const before = useRef({ turn, isLocked });
  useEffect(() => {
    const wasLocked = before.current.turn === turn && before.current.isLocked;
    before.current = { turn, isLocked };
    if (wasLocked && !isLocked && loadState === "ready") focusText(page.current);
  }, [page, turn, isLocked, loadState]);
}
