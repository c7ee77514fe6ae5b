import { createContext, useContext } from "react";

/** The full journal, or a reduced one. */
export type AppMode = "quillaby" | "minimal";

export const APP_MODE_KEY = "quillaby_app_mode";

export interface AppModeValue {
  mode: AppMode;
  setMode: (mode: AppMode) => void;
  isMinimalMode: boolean;
  isQuillabyMode: boolean;
}

export const AppModeContext = createContext<AppModeValue | null>(null);

export function useAppMode(): AppModeValue {
  const value = useContext(AppModeContext);
  if (!value) throw new Error("useAppMode must be used within AppModeProvider");
  return value;
}
