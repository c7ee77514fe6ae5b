import type { ReactElement } from "react";
import { render } from "vitest-browser-react";
import { LanguageContext } from "#/i18n/context";
import type { Translate } from "#/i18n/texts";
import { loadTexts, translate } from "#/i18n/translate";

/** Draws a view as the readers of a language see it. */
export async function renderIn(lang: string, view: ReactElement) {
  await loadTexts(lang);
  const t = ((key: never) => translate(lang, key)) as Translate;
  const value = { lang, setLang: async () => undefined, t };
  return render(view, {
    wrapper: ({ children }) => <LanguageContext value={value}>{children}</LanguageContext>,
  });
}
