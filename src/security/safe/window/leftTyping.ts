import { holdWindow } from "#/frame/holdWindow";
import { leaveFor } from "#/frame/leaveFor";
import { onWindowEvent } from "#/lib/events";
import { createStore } from "#/lib/store";
import { SafeLocked } from "../vault/safeSession";
import type { Draft, OpenedNote } from "./draft";

/** Into the opened note, or into a new one. */
export interface Typing {
  draft: Draft;
  opened: OpenedNote | null;
}

interface LeftTyping {
  /** What couldn't be saved. It waits, in memory only, until the Safe is open again. */
  waiting: readonly Typing[];
  /** How many saves are still going on. */
  saving: number;
}

/** What somebody was typing when the Safe was locked or left. */
export const leftTyping = createStore<LeftTyping>({ waiting: [], saving: 0 });

const isSaving = () => leftTyping.get().saving > 0;
/** For its writer, who has to open the Safe. */
const isWaiting = () => leftTyping.get().waiting.length > 0;

const endSaving = () =>
  new Promise<void>((resolve) => {
    const stop = leftTyping.subscribe(look);
    function look() {
      if (isSaving()) return;
      stop();
      resolve();
    }
    look();
  });

// Apart from each other: that a text waits lets nobody close the window in the middle of saving the next.
holdWindow(isSaving, endSaving);
holdWindow(isWaiting, async () => undefined);

/** Nobody can be asked any more: what is typed is saved, and kept when that fails. */
export async function leaveTyping(typing: Typing, save: () => Promise<void>): Promise<void> {
  leftTyping.set({ saving: leftTyping.get().saving + 1 });
  try {
    await save();
  } catch (error) {
    console.error("What was typed couldn't be saved:", error);
    leftTyping.set({ waiting: [...leftTyping.get().waiting, typing] });
    // A Safe that is locked can say nothing before it is opened.
    if (!(error instanceof SafeLocked)) void leaveFor("/safe");
  } finally {
    leftTyping.set({ saving: leftTyping.get().saving - 1 });
  }
}

export function takeLeftTyping(): Typing | undefined {
  const [first, ...others] = leftTyping.get().waiting;
  if (first) leftTyping.set({ waiting: others });
  return first;
}

/** Its writer has agreed, or the Safe was erased by somebody who may not know its password. */
export const forgetLeftTyping = (): void => leftTyping.set({ waiting: [] });
onWindowEvent("hardReset", forgetLeftTyping);
