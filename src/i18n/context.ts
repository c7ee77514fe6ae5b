import { createContext, useContext } from "react";
import type { Translate } from "./texts";
import { translate } from "./translate";

export interface LanguageValue {
  lang: string;
  /** Switches the language and stores the choice; never fails. */
  setLang: (lang: string) => Promise<void>;
  t: Translate;
}

export const LanguageContext = createContext<LanguageValue>({
  lang: "de",
  setLang: async () => undefined,
  t: ((key: never) => translate("de", key)) as Translate,
});

/** False until the language of this start is found: texts drawn before that would change before the reader's eyes. */
export const LanguageFoundContext = createContext(true);

export const useLanguage = (): LanguageValue => useContext(LanguageContext);
