import { ThemeProvider } from "#/frame/theme/ThemeProvider";
import { App } from "./App";
import { AppModeProvider } from "#/frame/appMode/AppModeProvider";

export function AppRoot() {
  return (
    <ThemeProvider>
      <AppModeProvider>
        <App />
      </AppModeProvider>
    </ThemeProvider>
  );
}
