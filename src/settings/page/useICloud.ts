import { useEffect, useState } from "react";
import { api } from "#/bridge/api";

/** Whether this device has iCloud at all; false until it has answered. */
export function useICloud(): boolean {
  const [isUsable, setUsable] = useState(false);
  useEffect(() => {
    const ask = async () => {
      const status = await api().icloud?.getStatus?.();
      setUsable(Boolean(status) && status.reason !== "unsupported_platform" && status.reason !== "no_access");
    };
    ask().catch(() => setUsable(false));
  }, []);
  return isUsable;
}
