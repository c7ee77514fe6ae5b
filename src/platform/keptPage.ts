/**
 * A browser may keep a page that somebody leaves, to show it again on "back". Safari keeps it with its open
 * transactions: until its tab closes, nobody else could read what they hold. So the page lets go of them, as if it
 * died, and begins no others.
 *
 * When it is shown again, other windows may have written the journal and taken the turns that it had. So it is
 * loaded anew, unless somebody would ask before it closes: then it holds words that are stored nowhere, and goes on.
 */
const running = new Set<IDBTransaction>();
let kept: Promise<void> | undefined;
let goOn = (): void => undefined;

function letGo({ persisted }: PageTransitionEvent): void {
  if (!persisted) return;
  kept ??= new Promise((resolve) => (goOn = resolve));
  for (const transaction of running) {
    try {
      transaction.abort();
    } catch {
      // It has ended, and only its answer is on the way.
    }
  }
}

function comeBack({ persisted }: PageTransitionEvent): void {
  if (!persisted) return;
  const mayClose = dispatchEvent(new Event("beforeunload", { cancelable: true }));
  if (mayClose) return location.reload();
  kept = undefined;
  goOn();
}

/** While the page is kept, a promise that lasts until it goes on. */
export const pageRest = (): Promise<void> | undefined => kept;

/** Breaks the transaction off when the browser keeps the page: it fails as on a full device. */
export function endWithPage(transaction: IDBTransaction): IDBTransaction {
  addEventListener("pagehide", letGo);
  addEventListener("pageshow", comeBack);
  running.add(transaction);
  for (const end of ["complete", "abort"]) {
    transaction.addEventListener(end, () => running.delete(transaction));
  }
  return transaction;
}
