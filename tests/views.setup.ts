import "#/ui/styles.css";
import { beforeEach } from "vitest";
import { applyThemeColors } from "#/frame/theme/applyTheme";
import { THEMES } from "#/frame/theme/themes";

beforeEach(() => {
  localStorage.clear();
  applyThemeColors(THEMES.classic.colors, "classic");
});
