import { AppModeProvider } from "#/frame/appMode/AppModeProvider";
import { lateView } from "#/frame/lateView";
import { ThemeProvider } from "#/frame/theme/ThemeProvider";
import { App } from "./App";

const SafeWindow = lateView(async () => (await import("#/security/safe/window/SafeWindow")).SafeWindow);

export function AppRoot() {
  return (
    <ThemeProvider>
      <AppModeProvider>
        <App SafeWindow={SafeWindow} />
      </AppModeProvider>
    </ThemeProvider>
  );
}
