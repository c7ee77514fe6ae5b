import { sendWindowEvent } from "#/lib/events";

/** How long a page may take to save before the journal goes on without it. */
const PATIENCE_MS = 2000;

/** True while a page is open on which something may be written. */
export const isWritingPage = (hash = location.hash): boolean =>
  /^#\/(journal|reflection|settings)(\/|\?|$)/.test(hash);

/** Lets the open page save what is written, and answers when it has, or after two seconds. */
export function letPageSave(): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, PATIENCE_MS);
    sendWindowEvent("beforeAutoLogout", {
      resolve: () => {
        clearTimeout(timer);
        resolve();
      },
    });
  });
}

/** The same, but only where something may be written: for whatever leads away from the open page. */
export async function letWritingPageSave(): Promise<void> {
  // A page that couldn't be drawn has nothing to save, and would never answer.
  const isDrawn = document.querySelector("main") !== null;
  if (isWritingPage() && isDrawn) await letPageSave();
}
