import { lazy } from "react";
import { AppModeProvider } from "#/frame/appMode/AppModeProvider";
import { ThemeProvider } from "#/frame/theme/ThemeProvider";
import { App } from "./App";

const SafeWindow = lazy(async () => ({
  default: (await import("#/security/safe/window/SafeWindow")).SafeWindow,
}));

export function AppRoot() {
  return (
    <ThemeProvider>
      <AppModeProvider>
        <App SafeWindow={SafeWindow} />
      </AppModeProvider>
    </ThemeProvider>
  );
}
