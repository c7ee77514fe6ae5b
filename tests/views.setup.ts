import "#/ui/styles.css";
import { beforeEach } from "vitest";
import { eraseLock } from "#/bridge/lockCopy";
import { eraseSettingsFile } from "#/bridge/settings";
import { applyThemeColors } from "#/frame/theme/applyTheme";
import { THEMES } from "#/frame/theme/themes";

beforeEach(async () => {
  // The copies would bring back what another test has stored.
  await eraseLock();
  await eraseSettingsFile();
  localStorage.clear();
  applyThemeColors(THEMES.classic.colors, "classic");
});
