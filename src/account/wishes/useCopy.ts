import { useEffect, useRef, useState } from "react";

/** Puts a text on the clipboard and says for a while which one it was; for good without a time. */
export function useCopy(shownMs?: number) {
  const [copied, setCopied] = useState<string | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const copy = async (text: string) => {
    try {
      await navigator.clipboard.writeText(text);
    } catch {
      // Not allowed here: the text can be marked by hand.
      return;
    }
    clearTimeout(timer.current);
    setCopied(text);
    if (shownMs !== undefined) timer.current = setTimeout(() => setCopied(null), shownMs);
  };
  return { copied, copy };
}
