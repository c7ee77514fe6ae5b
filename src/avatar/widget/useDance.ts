import { useEffect, useState } from "react";
import { DANCE_MS } from "./movements";

declare global {
  interface Window {
    /** There while an avatar that dances is shown. */
    triggerAvatarDance?: () => void;
  }
}

const nextDanceMs = () => 120_000 + Math.random() * 180_000;

/** Dances every few minutes, and whenever `triggerAvatarDance` is called. */
export function useDance(isEnabled: boolean): boolean {
  const [isDancing, setDancing] = useState(false);
  useEffect(() => {
    if (!isEnabled) return;
    const dance = () => {
      setDancing(true);
      setTimeout(() => setDancing(false), DANCE_MS);
    };
    let timer: ReturnType<typeof setTimeout>;
    const plan = () => {
      timer = setTimeout(() => {
        dance();
        plan();
      }, nextDanceMs());
    };
    plan();
    window.triggerAvatarDance = dance;
    return () => {
      clearTimeout(timer);
      delete window.triggerAvatarDance;
    };
  }, [isEnabled]);
  return isDancing;
}
