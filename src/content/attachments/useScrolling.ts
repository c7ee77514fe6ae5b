import { useEffect, useState } from "react";

const AT_REST_MS = 300;

/** True while the page moves, and a moment longer. */
export function useScrolling(): boolean {
  const [isScrolling, setIsScrolling] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const follow = () => {
      setIsScrolling(true);
      clearTimeout(timer);
      timer = setTimeout(() => setIsScrolling(false), AT_REST_MS);
    };
    // What scrolls may be the page or a part of it.
    document.addEventListener("scroll", follow, { capture: true, passive: true });
    return () => {
      clearTimeout(timer);
      document.removeEventListener("scroll", follow, { capture: true });
    };
  }, []);
  return isScrolling;
}
