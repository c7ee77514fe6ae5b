/** Names that a window holds as long as it lives. Web views without lock support have a single window. */

const nameOf = (name: string) => `quillaby:alive:${name}`;

export function holdWhileAlive(name: string): void {
  // Never answered: the browser takes the lock back when the window ends.
  navigator.locks?.request(nameOf(name), () => new Promise(() => undefined)).catch(() => undefined);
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
