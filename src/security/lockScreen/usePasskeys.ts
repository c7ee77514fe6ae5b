import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { verifyPasskey } from "./passkeys";

/** Passkeys exist only where a desktop host keeps them. Any failure leads back to the other ways in. */
export function usePasskeys(onPasskeyLogin: (() => Promise<unknown>) | undefined) {
  const [isEnabled, setIsEnabled] = useState(false);
  const [isDismissed, setIsDismissed] = useState(false);
  const [error, setError] = useState("");

  useEffect(() => {
    const ask = async () => setIsEnabled((await api().passkeys.status())?.enabled === true);
    ask().catch(() => undefined);
  }, []);

  const signIn = async () => {
    setError("");
    let failure: string | undefined;
    try {
      failure = await verifyPasskey();
    } catch (thrown) {
      console.error("passkey auth error", thrown);
      failure = "Passkey error";
    }
    if (failure) {
      setError(failure);
      setIsDismissed(true);
    } else if (onPasskeyLogin) {
      await onPasskeyLogin().catch(() => undefined);
    } else {
      location.reload();
    }
  };

  return { isOffered: isEnabled && !isDismissed, error, signIn, dismiss: () => setIsDismissed(true) };
}
