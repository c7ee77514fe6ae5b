import { useCallback, useSyncExternalStore } from "react";

/** Windows from here on have the sidebar; narrower ones are laid out for a phone. */
export const WIDE_WINDOW = "(width >= 48rem)";

/** For what has another place in the page; a mere other look is the style sheet's. */
export function useMediaQuery(query: string): boolean {
  const subscribe = useCallback(
    (listener: () => void) => {
      const list = matchMedia(query);
      list.addEventListener("change", listener);
      return () => list.removeEventListener("change", listener);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => matchMedia(query).matches);
}
