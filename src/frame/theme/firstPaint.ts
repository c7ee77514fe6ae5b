import { DEFAULT_THEME_ID, THEMES, THEME_VARIABLES, type ThemeColors } from "./themes";

/**
 * The small script in the page's head that puts the chosen theme on the page before anything is drawn.
 * The build writes it from the theme table (see `vite.config.ts`).
 */
export function firstPaintScript(): string {
  const names = Object.keys(THEME_VARIABLES) as (keyof ThemeColors)[];
  const variables = names.map((name) => THEME_VARIABLES[name]);
  const colors = Object.fromEntries(
    Object.values(THEMES).map((theme) => [theme.id, names.map((name) => theme.colors[name])]),
  );
  return `(() => {
  const variables = ${JSON.stringify(variables)};
  const colors = ${JSON.stringify(colors)};
  let id = "${DEFAULT_THEME_ID}";
  try {
    const chosen = localStorage.getItem("quillaby_theme");
    if (Object.hasOwn(colors, chosen)) id = chosen;
  } catch {}
  const root = document.documentElement;
  root.dataset.theme = id;
  colors[id].forEach((color, i) => variables[i].forEach((name) => root.style.setProperty(name, color)));
})();
`;
}
