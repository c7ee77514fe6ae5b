import type { LanguageCode } from "#/lib/text";
import { DEFAULT_THEME_ID, THEMES, THEME_VARIABLES, type ThemeColors } from "./themes";

/** Said where a browser refuses all storage: the journal's scripts end there before they could say anything. */
const NO_STORAGE: Record<LanguageCode, string> = {
  de: "Quillaby bewahrt dein Tagebuch auf diesem Gerät auf, aber der Browser lässt hier nichts speichern. Erlaube dieser Seite Cookies und Websitedaten und lade sie neu.",
  en: "Quillaby keeps your journal on this device, but this browser won't let it store anything. Allow cookies and site data for this page, then load it again.",
  es: "Quillaby guarda tu diario en este dispositivo, pero el navegador no deja guardar nada aquí. Permite las cookies y los datos del sitio para esta página y vuelve a cargarla.",
  fr: "Quillaby garde ton journal sur cet appareil, mais le navigateur n'y laisse rien enregistrer. Autorise les cookies et les données de site pour cette page, puis recharge-la.",
  it: "Quillaby conserva il tuo diario su questo dispositivo, ma il browser non lascia salvare nulla qui. Consenti i cookie e i dati del sito per questa pagina, poi ricaricala.",
};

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
  const root = document.documentElement;
  let id = "${DEFAULT_THEME_ID}";
  try {
    const chosen = localStorage.getItem("quillaby_theme");
    if (Object.hasOwn(colors, chosen)) id = chosen;
  } catch {
    const texts = ${JSON.stringify(NO_STORAGE)};
    const language = navigator.language.slice(0, 2);
    root.lang = Object.hasOwn(texts, language) ? language : "en";
    addEventListener("DOMContentLoaded", () => {
      const page = document.getElementById("root");
      page.className = "mx-auto grid min-h-dvh max-w-md place-items-center px-5 text-center text-balance";
      page.textContent = texts[root.lang];
    });
  }
  root.dataset.theme = id;
  colors[id].forEach((color, i) => variables[i].forEach((name) => root.style.setProperty(name, color)));
})();
`;
}
