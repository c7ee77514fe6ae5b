import axe from "axe-core";
import { applyThemeColors } from "#/frame/theme/applyTheme";
import { THEMES } from "#/frame/theme/themes";

/** What somebody couldn't read or reach on the page as it stands, in any of the six themes. */
export async function findUnreadable(): Promise<string[]> {
  const still = document.createElement("style");
  still.textContent = "* { transition: none !important; animation: none !important }";
  document.head.append(still);
  const found: string[] = [];
  for (const { id, colors } of Object.values(THEMES)) {
    applyThemeColors(colors, id);
    const { violations } = await axe.run(document.body, {
      rules: { region: { enabled: false }, "landmark-one-main": { enabled: false } },
    });
    for (const { nodes } of violations) {
      found.push(...nodes.map((node) => `${id}: ${node.failureSummary} ${node.html}`));
    }
  }
  still.remove();
  return found;
}
