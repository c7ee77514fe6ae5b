import { useCallback, useEffect, useState } from "react";

let count = 0;

/** Shows one message after another, each for `ms` milliseconds or until it is dismissed. */
export function useMessageQueue<T>(ms: number) {
  const [waiting, setWaiting] = useState<readonly { id: number; message: T }[]>([]);
  const current = waiting[0];
  const id = current?.id;

  const dismiss = useCallback(() => setWaiting((messages) => messages.slice(1)), []);
  const show = useCallback((message: T) => {
    const next = { id: ++count, message };
    setWaiting((messages) => [...messages, next]);
  }, []);

  useEffect(() => {
    if (id === undefined) return;
    const timer = setTimeout(dismiss, ms);
    return () => clearTimeout(timer);
  }, [id, ms, dismiss]);

  return { current: current?.message, show, dismiss };
}
