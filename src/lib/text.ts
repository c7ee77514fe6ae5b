/** The languages that the journal speaks. Add one here, and the compiler names every text that it lacks. */
export const SUPPORTED_LANGUAGES = ["de", "en", "es", "fr", "it"] as const;
export type LanguageCode = (typeof SUPPORTED_LANGUAGES)[number];

/** Each in its own words: somebody who looks for their language may read no other. */
export const LANGUAGE_NAMES: Record<LanguageCode, string> = {
  de: "Deutsch",
  en: "English",
  es: "Español",
  fr: "Français",
  it: "Italiano",
};

/** Small per-screen text tables: one text in each language. An unknown language reads English. */
export const pick = <T>(lang: string, texts: Record<LanguageCode, T>): T =>
  Object.hasOwn(texts, lang) ? texts[lang as LanguageCode] : texts.en;

const LOCALES = { de: "de-DE", en: "en-US", es: "es-ES", fr: "fr-FR", it: "it-IT" };

/** How dates and numbers are written in a language. */
export const localeOf = (lang: string): string => pick(lang, LOCALES);

/** Between a label and what it tells: French keeps a blank before it. */
export const colon = (lang: string): string => (lang === "fr" ? "\u00a0:" : ":");

/** Puts values into a text's placeholders, "{name}" or "{{name}}"; each placeholder occurs once. */
export function fill(text: string, values: Record<string, string | number>): string {
  let filled = text;
  for (const [name, value] of Object.entries(values)) {
    const placeholder = filled.includes(`{{${name}}}`) ? `{{${name}}}` : `{${name}}`;
    filled = filled.replace(placeholder, () => String(value));
  }
  return filled;
}

/** Minutes and seconds: "01:05". */
export function formatCountdown(ms?: number): string {
  if (ms === undefined || Number.isNaN(ms)) return "--:--";
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, "0")).join(":");
}
