import { useEffect } from "react";
import { holdWindow } from "#/frame/holdWindow";
import { useWindowEvent } from "#/lib/events";
import { useStore } from "#/lib/store";
import { useSafeSession } from "../vault/context";
import { leaveTyping, leftTyping } from "./leftTyping";
import type { NotesWindow } from "./notesWindow";

/** Nothing typed is lost when the Safe locks itself, the page is left or the window closed. */
export function useKeptTyping(notes: NotesWindow): void {
  const session = useSafeSession();
  const { phase } = useStore(session.state);
  const { waiting, saving } = useStore(leftTyping);
  const { draft } = useStore(notes.state);
  const isWriting = draft !== null;

  useEffect(() => {
    const takeBack = session.saveBeforeLock(notes.saveTyped);
    const letGo = holdWindow(notes.isTyping, notes.finishTyping);
    return () => {
      takeBack();
      letGo();
      const { draft: typed, opened } = notes.state.get();
      if (typed && notes.isTyping()) void leaveTyping({ draft: typed, opened }, notes.saveTyped);
    };
  }, [notes, session]);

  // With all data, what stands here goes, too.
  useWindowEvent("hardReset", () => {
    notes.forgetTyped();
    void notes.loadNotes();
  });

  // One after the other: the next waits until this one is saved.
  useEffect(() => {
    if (phase === "open" && waiting.length > 0 && !isWriting) notes.takeUpTyping();
  }, [notes, phase, waiting, isWriting]);

  // Other windows write notes, too, and so does one that was left while it was saving.
  useEffect(() => {
    const look = () => void notes.loadNotes();
    look();
    window.addEventListener("focus", look);
    return () => window.removeEventListener("focus", look);
  }, [notes, saving]);
}
