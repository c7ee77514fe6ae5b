import { flushSync } from "react-dom";
import { nameOfLock } from "#/bridge/lockCopy";
import { isWritingPage, letPageSave } from "#/frame/letPageSave";
import { isPhone } from "#/lib/isPhone";
import type { JournalStore } from "../journalState";
import { coverPage } from "./cover";

/** What a reason for closing does besides, once the page has saved. */
type Step = () => unknown;

interface Reason {
  step?: Step;
  /** Waits for the open page even when it holds no writing. */
  alwaysWait?: boolean;
}

const PATIENCE_MS = 2000;

async function run(step: Step): Promise<void> {
  try {
    // A host that never answers can't keep the cover up for ever.
    await Promise.race([step(), new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))]);
  } catch (error) {
    console.error("A step of locking failed:", error);
  }
}

/**
 * The one road on which an open journal closes, whatever the reason: cover the page at once, let it save
 * under the cover, do the reason's own step, show the lock screen.
 */
export function createClosing(journal: JournalStore) {
  /** The closing that is under way. */
  let current: { steps: Step[]; uncover: () => void } | null = null;

  const isAnythingOpen = () => {
    const { isAuthenticated, isSafeOpen, isSafeLocked } = journal.get();
    return isAuthenticated || (isPhone() && isSafeOpen && !isSafeLocked);
  };

  const closeJournal = async ({ step, alwaysWait = false }: Reason = {}): Promise<void> => {
    if (current) {
      if (step) current.steps.push(step);
      return;
    }
    if (!isAnythingOpen()) {
      if (step) await run(step);
      return;
    }
    const steps = step ? [step] : [];
    const mine = (current = { steps, uncover: coverPage() });
    await (alwaysWait || isWritingPage() ? letPageSave() : undefined);
    // Another reason may add its step meanwhile.
    for (let next = steps.shift(); next; next = steps.shift()) await run(next);
    // After a reset this closing is over, and the journal that was opened since stays open.
    if (current !== mine) return;
    current = null;
    mine.uncover();
    // Drawn before the browser paints: the page is never seen between the cover and the lock screen.
    flushSync(() => {
      const { isSafeOpen, hasPassword } = journal.get();
      journal.set({ isAuthenticated: false, isSafeLocked: isPhone() && isSafeOpen && hasPassword });
    });
  };

  return {
    closeJournal,
    /** All data are deleted: nothing is left to save, and the next password is a first one. */
    reset: () => {
      current?.uncover();
      current = null;
      journal.set({
        isAuthenticated: false,
        hasPassword: false,
        lockToReplace: nameOfLock(),
        settings: undefined,
      });
    },
  };
}

export type Closing = ReturnType<typeof createClosing>;
