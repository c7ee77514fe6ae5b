import { type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";

interface InViewOptions {
  /** Without it the element always counts as in view. */
  inView?: boolean;
  /** Once seen, it counts as in view from then on. */
  inViewOnce?: boolean;
  inViewMargin?: string;
}

export function useInViewGate<T extends Element>(
  outerRef: Ref<T> | undefined,
  { inView = false, inViewOnce = false, inViewMargin = "0px" }: InViewOptions = {},
) {
  const ref = useRef<T>(null);
  useImperativeHandle(outerRef, () => ref.current as T);
  const [isSeen, setIsSeen] = useState(false);

  useEffect(() => {
    if (!inView || !ref.current) return;
    const observer = new IntersectionObserver(
      ([entry]) => {
        const isVisible = entry?.isIntersecting ?? false;
        setIsSeen(isVisible);
        if (isVisible && inViewOnce) observer.disconnect();
      },
      { rootMargin: inViewMargin },
    );
    observer.observe(ref.current);
    return () => observer.disconnect();
  }, [inView, inViewOnce, inViewMargin]);

  return { ref, isInView: !inView || isSeen };
}
