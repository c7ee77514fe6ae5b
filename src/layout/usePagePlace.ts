import { type RefObject, useEffect, useMemo } from "react";
import { historyStep, noteInStep } from "#/frame/historyStep";
import { whenPageStands } from "#/ui/focusPage";

/** Every page begins at its top, unless somebody comes back to it. */
export function usePagePlace(area: RefObject<HTMLElement | null>) {
  const place = useMemo(() => {
    /** How far the page was scrolled at each step of the browser's history. */
    const places = new Map<string, number>();
    let placeId = "";
    let stop: (() => void) | undefined;
    return {
      /** Another page opens. Answers how far it was scrolled when somebody comes back to it. */
      enter(): number | undefined {
        const { placeId: known } = historyStep();
        placeId = known ?? crypto.randomUUID();
        if (known) return places.get(known) ?? 0;
        noteInStep({ placeId });
        return undefined;
      },
      /** A page that still loads isn't long enough yet. */
      goTo(scrolled: number): void {
        stop?.();
        area.current?.scrollTo(0, scrolled);
        if (scrolled > 0) stop = whenPageStands(() => area.current?.scrollTo(0, scrolled));
      },
      stop: () => stop?.(),
      /** The page has got another address. */
      stay: () => noteInStep({ placeId }),
      note: () => places.set(placeId, area.current?.scrollTop ?? 0),
    };
  }, [area]);
  useEffect(() => place.stop, [place]);
  return place;
}
