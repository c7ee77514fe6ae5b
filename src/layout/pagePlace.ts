import { historyStep, noteInStep } from "#/frame/historyStep";
import { whenPageStands } from "#/ui/focusPage";

/** How far the page is scrolled: each begins at its top, unless somebody comes back to it. */
export function createPagePlace() {
  /** By the steps of the browser's history. */
  const places = new Map<string, number>();
  let placeId = "";
  let stopWaiting: (() => void) | undefined;
  return {
    /** Another page opens. Answers how far it was scrolled when somebody comes back to it. */
    enter(): number | undefined {
      stopWaiting?.();
      const { placeId: known } = historyStep();
      placeId = known ?? crypto.randomUUID();
      if (known) return places.get(known) ?? 0;
      noteInStep({ placeId });
      return undefined;
    },
    goTo(area: HTMLElement, scrolled: number): void {
      area.scrollTo(0, scrolled);
      // A page that still loads isn't long enough yet.
      if (scrolled > 0) stopWaiting = whenPageStands(() => area.scrollTo(0, scrolled));
    },
    /** The page has got another address. */
    stay: () => noteInStep({ placeId }),
    note: (scrolled: number) => places.set(placeId, scrolled),
    close: () => stopWaiting?.(),
  };
}
