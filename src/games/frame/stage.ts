import type { CSSProperties } from "react";
import { useTheme } from "#/frame/theme/context";
import { THEMES, THEME_VARIABLES, type ThemeColors } from "#/frame/theme/themes";

const NIGHT = Object.fromEntries(
  Object.entries(THEME_VARIABLES).flatMap(([color, variables]) =>
    variables.map((variable) => [variable, THEMES.classic.colors[color as keyof ThemeColors]]),
  ),
) as CSSProperties;

/** Games are played on a dark stage, in the theme's own colours where it is dark itself. */
export function useStage(): { className: string; style?: CSSProperties } {
  const { themeId } = useTheme();
  return themeId === "light" ? { className: "game-night", style: NIGHT } : { className: "" };
}
