import { useEffect, useState } from "react";

const FADE_MS = 300;

/** Goes round through a few texts. Between two of them there is a moment in which the old one fades out. */
export function useRotation(count: number, everyMs: number): { index: number; isVisible: boolean } {
  const [index, setIndex] = useState(0);
  const [isVisible, setIsVisible] = useState(true);
  useEffect(() => {
    if (count < 2) return;
    let fade: ReturnType<typeof setTimeout> | undefined;
    const timer = setInterval(() => {
      setIsVisible(false);
      fade = setTimeout(() => {
        setIndex((before) => (before + 1) % count);
        setIsVisible(true);
      }, FADE_MS);
    }, everyMs);
    return () => {
      clearInterval(timer);
      clearTimeout(fade);
    };
  }, [count, everyMs]);
  return { index, isVisible };
}
