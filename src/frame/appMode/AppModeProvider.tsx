import { type ReactNode, useCallback, useEffect, useMemo, useState } from "react";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import { readStoredText, writeStoredText } from "#/lib/storage";
import { APP_MODE_KEY, type AppMode, AppModeContext } from "./context";

export function AppModeProvider({ children }: { children: ReactNode }) {
  const [mode, showMode] = useState<AppMode>("quillaby");

  const read = useCallback(() => {
    showMode(readStoredText(APP_MODE_KEY) === "minimal" ? "minimal" : "quillaby");
  }, []);
  // Read after mounting: the first render always shows the full mode.
  useEffect(read, [read]);
  useWindowEvent("hardReset", read);

  const setMode = useCallback((next: AppMode) => {
    writeStoredText(APP_MODE_KEY, next);
    showMode(next);
    sendWindowEvent("appModeChanged", { mode: next });
  }, []);

  const value = useMemo(
    () => ({ mode, setMode, isMinimalMode: mode === "minimal", isQuillabyMode: mode === "quillaby" }),
    [mode, setMode],
  );
  return <AppModeContext value={value}>{children}</AppModeContext>;
}
