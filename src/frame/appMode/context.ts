import { createRequiredContext } from "#/lib/createRequiredContext";

/** The full journal, or a reduced one. */
export type AppMode = "quillaby" | "minimal";

export const APP_MODE_KEY = "quillaby_app_mode";

export interface AppModeValue {
  mode: AppMode;
  setMode: (mode: AppMode) => void;
  isMinimalMode: boolean;
  isQuillabyMode: boolean;
}

export const [AppModeContext, useAppMode] = createRequiredContext<AppModeValue>(
  "useAppMode must be used within AppModeProvider",
);
