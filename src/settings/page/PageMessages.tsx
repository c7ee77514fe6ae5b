import { useCallback, useState } from "react";
import { createPortal } from "react-dom";
import { classNames } from "#/ui/classNames";
import { LAYERS } from "#/ui/layers";
import type { MessageType } from "./context";

const SHOWN_MS = 4000;

const LOOKS: Record<MessageType, string> = {
  success: "border-success text-success",
  info: "border-info text-info",
  error: "border-danger text-danger",
};

interface PageMessage {
  id: number;
  text: string;
  type: MessageType;
}

let count = 0;

/** Short words about what was done, each for its own four seconds. One that comes again takes its own place. */
export function usePageMessages() {
  const [messages, setMessages] = useState<readonly PageMessage[]>([]);
  const showPageMessage = useCallback((text: string, type: MessageType = "success") => {
    const id = ++count;
    setMessages((shown) => [...shown.filter((message) => message.text !== text), { id, text, type }]);
    setTimeout(() => setMessages((shown) => shown.filter((message) => message.id !== id)), SHOWN_MS);
  }, []);
  return { messages, showPageMessage };
}

/** At the window's upper edge: seen over a scrolled list and over an open dialog. */
export function PageMessages({ messages }: { messages: readonly PageMessage[] }) {
  return createPortal(
    <div
      className="pointer-events-none fixed inset-x-4 top-[calc(env(safe-area-inset-top)+1rem)] mx-auto flex max-w-md flex-col gap-2"
      style={{ zIndex: LAYERS.toast }}
    >
      {messages.map(({ id, text, type }) => (
        <p
          key={id}
          role="alert"
          className={classNames(
            "card animate-rise border bg-bg-800 px-4 py-3 text-center text-label font-semibold shadow-float",
            LOOKS[type],
          )}
        >
          {text}
        </p>
      ))}
    </div>,
    document.body,
  );
}
