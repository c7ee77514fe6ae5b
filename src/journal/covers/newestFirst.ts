const AT_ONCE = 2;

const waiting: (() => Promise<void>)[] = [];
let running = 0;

function startNext(): void {
  if (running >= AT_ONCE) return;
  const task = waiting.pop();
  if (!task) return;
  running++;
  void task().finally(() => {
    running--;
    startNext();
  });
}

/** Runs two tasks at a time. What was asked for last comes first: it is what somebody looks at now. */
export function inTurn<T>(task: () => Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    waiting.push(() => task().then(resolve, reject));
    // Whoever asks for many things at once gets all of them into the order first.
    queueMicrotask(startNext);
  });
}
