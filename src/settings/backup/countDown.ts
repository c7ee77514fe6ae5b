const SECONDS = 3;

/** Counts 3, 2, 1, then ends. It goes on when the view that shows it has been closed meanwhile. */
export function countDown(show: (secondsLeft: number) => void, onEnd: () => void): void {
  let left = SECONDS;
  show(left);
  const timer = setInterval(() => {
    left -= 1;
    if (left > 0) return show(left);
    clearInterval(timer);
    onEnd();
  }, 1000);
}
