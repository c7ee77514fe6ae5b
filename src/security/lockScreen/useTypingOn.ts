import { useEffect, useRef } from "react";
import { useLatest } from "#/lib/useLatest";

/** Hands that go from a text to a password rest at least so long. */
const REST_MS = 700;

let lastKeyAt = -Infinity;
const noteKey = () => (lastKeyAt = performance.now());
window.addEventListener("keydown", noteKey, true);

/**
 * Whoever was writing when the journal closed types on for a moment. What lands in the password field then
 * is no password: it is forgotten after a short rest. Answers whether such letters stand there.
 */
export function useTypingOn(forget: () => void): () => boolean {
  const hasTypedOn = useRef(false);
  const latest = useLatest(forget);
  useEffect(() => {
    if (performance.now() - lastKeyAt > REST_MS) return;
    const end = () => {
      clearTimeout(timer);
      window.removeEventListener("keydown", typeOn, true);
    };
    const rest = () => {
      end();
      if (hasTypedOn.current) latest.current();
      hasTypedOn.current = false;
    };
    const typeOn = ({ key, target }: KeyboardEvent) => {
      const isPassword = target instanceof HTMLInputElement && target.type === "password";
      if (isPassword && key.length === 1) hasTypedOn.current = true;
      clearTimeout(timer);
      timer = setTimeout(rest, REST_MS);
    };
    let timer = setTimeout(rest, REST_MS);
    window.addEventListener("keydown", typeOn, true);
    return end;
  }, [latest]);
  return () => hasTypedOn.current;
}
