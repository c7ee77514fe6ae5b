import { useEffect } from "react";
import { useSafeSession } from "../vault/context";
import { forgetLeftTyping } from "./leftTyping";

/** What another window does to the Safe's protection holds here, too. */
export function useOtherWindows(): void {
  const session = useSafeSession();
  useEffect(() => {
    const look = () => void session.look();
    const hearChange = ({ key, newValue }: StorageEvent) => {
      // The Safe was erased, maybe by somebody who doesn't know its password.
      if (key === "qb_safe_settings" && newValue === null) forgetLeftTyping();
      if (key === "qb_safe_settings" || key === null) look();
    };
    window.addEventListener("focus", look);
    window.addEventListener("storage", hearChange);
    return () => {
      window.removeEventListener("focus", look);
      window.removeEventListener("storage", hearChange);
    };
  }, [session]);
}
