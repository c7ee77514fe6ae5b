import "#/ui/styles.css";
import { beforeEach } from "vitest";
import { eraseLock } from "#/bridge/lockCopy";
import { applyThemeColors } from "#/frame/theme/applyTheme";
import { THEMES } from "#/frame/theme/themes";

beforeEach(async () => {
  await eraseLock();
  localStorage.clear();
  applyThemeColors(THEMES.classic.colors, "classic");
});
