import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { updateSettings } from "#/settings/updateSettings";
import { LanguageContext, type LanguageValue } from "./context";
import type { Translate } from "./texts";
import { isSupportedLanguage, loadTexts, translate } from "./translate";

/** The language of a device whose user hasn't chosen one: its own if we speak it, else English. */
export function languageOfDevice(tag: string | undefined): string {
  const code = (tag || "de").toLowerCase().split("-")[0];
  return isSupportedLanguage(code) ? code : "en";
}

export function LanguageProvider({ children }: { children: ReactNode }) {
  const [lang, showLang] = useState("de");
  /** Counts the choices: a slow load or the start-up read gives way to a later one. */
  const choices = useRef(0);

  /** Shows a language once its texts are there; until then, and if they can't be had, the old one stays. */
  const switchTo = useCallback(async (code: string) => {
    const mine = ++choices.current;
    try {
      await loadTexts(code);
    } catch (error) {
      console.error(`The texts of "${code}" can't be loaded:`, error);
      return;
    }
    if (mine === choices.current) showLang(code);
  }, []);

  useEffect(() => {
    const atStart = choices.current;
    let removed = false;
    const resolveLanguage = async () => {
      const stored = (await api().settings.get())?.language;
      if (removed || choices.current !== atStart) return;
      if (stored) {
        await switchTo(isSupportedLanguage(stored) ? stored : "de");
        return;
      }
      const language = languageOfDevice(navigator.language);
      await switchTo(language);
      if (removed) return;
      // Written only where there is still none: a choice made meanwhile stands.
      await updateSettings((settings) => ({ language: settings.language || language }));
    };
    // Without settings the journal speaks German; the next start asks again.
    resolveLanguage().catch(() => undefined);
    return () => {
      removed = true;
    };
  }, [switchTo]);

  const setLang = useCallback(
    async (code: string) => {
      const shown = switchTo(code);
      try {
        await updateSettings({ language: code });
      } catch (error) {
        console.error("Failed to persist language setting", error);
      }
      await shown;
    },
    [switchTo],
  );

  const value = useMemo<LanguageValue>(
    () => ({ lang, setLang, t: ((key: never) => translate(lang, key)) as Translate }),
    [lang, setLang],
  );
  return <LanguageContext value={value}>{children}</LanguageContext>;
}
