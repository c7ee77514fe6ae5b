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

/** For thousands of tasks: begun all at once, they would hold the page and fill its memory. */
export async function someAtATime<T>(items: Iterable<T>, task: (item: T) => Promise<void>): Promise<void> {
  const waiting = items[Symbol.iterator]();
  const workOn = async () => {
    for (let next = waiting.next(); !next.done; next = waiting.next()) await task(next.value);
  };
  await Promise.all(Array.from({ length: 16 }, workOn));
}

const localTurns = new Map<string, ReturnType<typeof createQueue>>();

/**
 * Runs a task while no other window of the journal runs one of the same name.
 * Web views without lock support have a single window: there the turns of this page are enough.
 */
export function inTurnAcrossWindows<T>(name: string, task: (turn?: AbortSignal) => Promise<T>): Promise<T> {
  const locks = (globalThis.navigator as Navigator | undefined)?.locks;
  if (locks) return runLocked(`quillaby:${name}`, task);
  let inTurn = localTurns.get(name);
  if (!inTurn) localTurns.set(name, (inTurn = createQueue()));
  return inTurn(() => task());
}
