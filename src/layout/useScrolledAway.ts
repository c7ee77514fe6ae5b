import { useEffect, useState } from "react";

/** As far as the page keeps clear at its top. */
const TOP_PX = 56;
/** A finger at rest moves less. */
const STEP_PX = 12;

/** True from a scroll down the page until one back up. Each page begins with false. */
export function useScrolledAway(pathname: string): boolean {
  const [awayFrom, setAwayFrom] = useState<string>();
  useEffect(() => {
    let turned: number | undefined;
    const follow = ({ target }: Event) => {
      // Lists and fields within a page scroll, too.
      if (!(target instanceof Element && (target.matches("main") || target.querySelector(":scope > main"))))
        return;
      const top = target.scrollTop;
      // The first scroll may be the page's own, to where somebody had left it.
      turned ??= top;
      if (top > TOP_PX && Math.abs(top - turned) < STEP_PX) return;
      setAwayFrom(top > TOP_PX && top > turned ? pathname : undefined);
      turned = top;
    };
    document.addEventListener("scroll", follow, { capture: true, passive: true });
    return () => {
      document.removeEventListener("scroll", follow, { capture: true });
      setAwayFrom(undefined);
    };
  }, [pathname]);
  return awayFrom === pathname;
}
