import { createContext, useContext } from "react";
import { DEFAULT_THEME_ID, THEMES, type ThemeDefinition, type ThemeId } from "./themes";

/** The theme's mirror in local storage, for what is drawn before the journal is open. */
export const THEME_KEY = "quillaby_theme";

export interface ThemeValue {
  currentTheme: ThemeDefinition;
  themeId: ThemeId;
  logoVariant: "light" | "dark";
  setTheme: (id: string) => Promise<void>;
  isLoading: boolean;
  isTransitioningTheme: boolean;
  themeScheduleEnabled: boolean;
  /** "HH:MM" */
  darkModeStart: string;
  darkModeEnd: string;
  setThemeSchedule: (enabled: boolean, start: string, end: string) => void;
}

export const ThemeContext = createContext<ThemeValue>({
  currentTheme: THEMES[DEFAULT_THEME_ID],
  themeId: DEFAULT_THEME_ID,
  logoVariant: THEMES[DEFAULT_THEME_ID].logoVariant,
  setTheme: async () => undefined,
  isLoading: true,
  isTransitioningTheme: false,
  themeScheduleEnabled: false,
  darkModeStart: "18:00",
  darkModeEnd: "07:00",
  setThemeSchedule: () => undefined,
});

export const useTheme = (): ThemeValue => useContext(ThemeContext);
