import { runLocked } from "./keptPage";

/** Runs tasks one after another, in the order they were handed in. A failed task doesn't stop the next. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return function inTurn<T>(task: () => Promise<T> | T): Promise<T> {
    const result = last.then(task, task);
    last = result.catch(() => undefined);
    return result;
  };
}

const localTurns = new Map<string, ReturnType<typeof createQueue>>();

/**
 * Runs a task while no other window of the journal runs one of the same name.
 * Web views without lock support have a single window: there the turns of this page are enough.
 */
export function inTurnAcrossWindows<T>(name: string, task: () => Promise<T>): Promise<T> {
  const locks = (globalThis.navigator as Navigator | undefined)?.locks;
  if (locks) return runLocked(`quillaby:${name}`, task);
  let inTurn = localTurns.get(name);
  if (!inTurn) localTurns.set(name, (inTurn = createQueue()));
  return inTurn(task);
}
