const AT_ONCE = 2;

/** What was asked for at one moment, in its order. */
type Batch = (() => Promise<void>)[];

const waiting: Batch[] = [];
let gathering: Batch | null = null;
let running = 0;

/** Reading a photo holds the page up for a moment, and nobody looks at it while the page moves. */
const CALM_MS = 120;
let calm: ReturnType<typeof setTimeout> | undefined;
let hearsScrolling = false;

function waitForCalm(): void {
  clearTimeout(calm);
  calm = setTimeout(() => {
    calm = undefined;
    startNext();
  }, CALM_MS);
}

function startNext(): void {
  while (running < AT_ONCE && calm === undefined) {
    const newest = waiting.at(-1);
    if (!newest) return;
    const task = newest.shift();
    if (!task) {
      waiting.pop();
      continue;
    }
    running++;
    void task().finally(() => {
      running--;
      startNext();
    });
  }
}

/**
 * Runs two tasks at a time. What was asked for last comes first: it is what somebody looks at now. Of what
 * was asked for together, the first comes first.
 */
export function inTurn<T>(task: () => Promise<T>): Promise<T> {
  if (!hearsScrolling) window.addEventListener("scroll", waitForCalm, { capture: true, passive: true });
  hearsScrolling = true;
  return new Promise((resolve, reject) => {
    if (!gathering) {
      waiting.push((gathering = []));
      queueMicrotask(() => {
        gathering = null;
        startNext();
      });
    }
    gathering.push(() => task().then(resolve, reject));
  });
}
