import { useEffect, useState } from "react";

const SUCCESS_MS = 3000;

interface Message {
  kind: "success" | "notice" | "error";
  text: string;
}

/** What the dialog says above its cards: one thing at a time. A success goes by itself. */
export function useMessages() {
  const [message, setMessage] = useState<Message | null>(null);
  useEffect(() => {
    if (message?.kind !== "success") return;
    const timer = setTimeout(() => setMessage(null), SUCCESS_MS);
    return () => clearTimeout(timer);
  }, [message]);
  return {
    message,
    succeed: (text: string) => setMessage({ kind: "success", text }),
    /** Stays until the next message. */
    note: (text: string) => setMessage({ kind: "notice", text }),
    fail: (text: string) => setMessage({ kind: "error", text }),
    clear: () => setMessage(null),
  };
}

export type Messages = ReturnType<typeof useMessages>;
