import { type LanguageCode, SUPPORTED_LANGUAGES } from "#/lib/text";
import type { ListKey, TextKey, UiTexts } from "./texts";
import { UI_TEXTS_DE } from "./texts/de";

export const isSupportedLanguage = (code: unknown): code is LanguageCode =>
  (SUPPORTED_LANGUAGES as readonly unknown[]).includes(code);

type OtherTables = { [Lang in Exclude<LanguageCode, "de">]: UiTexts<Lang> };

/** German is there from the start; the others arrive with `loadTexts`. */
export const UI_TEXT_TABLES: { de: typeof UI_TEXTS_DE } & Partial<OtherTables> = { de: UI_TEXTS_DE };

const LOADERS: { [Lang in keyof OtherTables]: () => Promise<OtherTables[Lang]> } = {
  en: () => import("./texts/en").then((module) => module.UI_TEXTS_EN),
  es: () => import("./texts/es").then((module) => module.UI_TEXTS_ES),
  fr: () => import("./texts/fr").then((module) => module.UI_TEXTS_FR),
  it: () => import("./texts/it").then((module) => module.UI_TEXTS_IT),
};

/** Makes a language's table ready, so that the lookup can stay synchronous. A code without a table needs none. */
export async function loadTexts(lang: string): Promise<void> {
  if (!isSupportedLanguage(lang) || lang === "de" || UI_TEXT_TABLES[lang]) return;
  Object.assign(UI_TEXT_TABLES, { [lang]: await LOADERS[lang]() });
}

export function translate(lang: string, key: ListKey): readonly string[] | "";
export function translate(lang: string, key: TextKey): string;
export function translate(lang: string, key: string): unknown {
  let node: unknown =
    (Object.hasOwn(UI_TEXT_TABLES, lang) && UI_TEXT_TABLES[lang as LanguageCode]) || UI_TEXTS_DE;
  for (const name of key.split(".")) {
    if (typeof node !== "object" || node === null || Array.isArray(node) || !Object.hasOwn(node, name))
      return "";
    node = (node as Record<string, unknown>)[name];
  }
  return node ?? "";
}
