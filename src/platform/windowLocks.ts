import { pageRest, runLocked } from "#/lib/keptPage";

/** Names that a window holds as long as it lives. Web views without lock support have a single window. */

const nameOf = (name: string) => `quillaby:alive:${name}`;

export function holdWhileAlive(name: string): void {
  // Never answered: the browser takes the lock back when the window ends.
  if (!navigator.locks) return;
  runLocked(nameOf(name), () => new Promise(() => undefined)).catch(() =>
    pageRest()?.then(() => holdWhileAlive(name)),
  );
}

const running = new Set<string>();

/** Runs the task only when no living window holds the name, and nobody runs such a task already. */
export async function ifNoWindowHolds(name: string, task: () => Promise<void>): Promise<void> {
  if (!navigator.locks) {
    if (running.has(name)) return;
    running.add(name);
    return task().finally(() => running.delete(name));
  }
  await navigator.locks.request(nameOf(name), { ifAvailable: true }, async (lock) => {
    if (lock) await task();
  });
}

const holders = new Map<string, symbol>();

/**
 * Runs the task unless one of that name runs, in whatever window; answers whether it ran. With `takesOver` the
 * other one loses its place, but goes on: it has to notice by itself.
 */
export async function runAlone(name: string, task: () => Promise<void>, takesOver = false): Promise<boolean> {
  if (!navigator.locks) {
    if (holders.has(name) && !takesOver) return false;
    const mine = Symbol(name);
    holders.set(name, mine);
    await task().finally(() => {
      if (holders.get(name) === mine) holders.delete(name);
    });
    return true;
  }
  let run: Promise<void> | undefined;
  const begin = (lock: Lock | null) => {
    if (lock) run = task();
    return run;
  };
  try {
    await navigator.locks.request(
      `quillaby:alone:${name}`,
      takesOver ? { steal: true } : { ifAvailable: true },
      begin,
    );
  } catch (error) {
    // Somebody took over: the task still runs to its end.
    if (!run) throw error;
    await run;
  }
  return run !== undefined;
}
