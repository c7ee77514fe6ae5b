import { type RefObject, useMemo, useRef } from "react";
import { historyStep, noteInStep } from "#/frame/historyStep";

/** Every page begins at its top, unless somebody comes back to it. */
export function usePagePlace(area: RefObject<HTMLElement | null>) {
  const placeId = useRef("");
  return useMemo(() => {
    /** How far the page was scrolled at each step of the browser's history. */
    const places = new Map<string, number>();
    return {
      /** Another page opens. Answers how far it was scrolled when somebody comes back to it. */
      enter(): number | undefined {
        const { placeId: known } = historyStep();
        placeId.current = known ?? crypto.randomUUID();
        if (known) return places.get(known) ?? 0;
        noteInStep({ placeId: placeId.current });
        return undefined;
      },
      /** The page has got another address. */
      stay: () => noteInStep({ placeId: placeId.current }),
      note: () => places.set(placeId.current, area.current?.scrollTop ?? 0),
    };
  }, [area]);
}
