import { type ReactNode, useCallback, useEffect, useLayoutEffect, useMemo, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { MOBILE_STORAGE_KEYS } from "#/bridge/storageKeys";
import { isPhone } from "#/lib/isPhone";
import { readStoredJson } from "#/lib/storage";
import { soundSettings } from "#/settings/defaults";
import { updateSettings } from "#/settings/updateSettings";
import { LanguageContext, LanguageFoundContext, type LanguageValue } from "./context";
import type { Translate } from "./texts";
import { isSupportedLanguage, loadTexts, translate } from "./translate";

/** The language of a device whose user hasn't chosen one: its own if we speak it, else English. */
export function languageOfDevice(tag: string | undefined): string {
  const code = (tag || "de").toLowerCase().split("-")[0];
  return isSupportedLanguage(code) ? code : "en";
}

const languageOfSettings = (stored: string) => (isSupportedLanguage(stored) ? stored : "de");

/** A phone's settings take a moment to be read; until then what they said last holds. */
function likelyLanguage(): string {
  const { language } = soundSettings(readStoredJson<unknown>(MOBILE_STORAGE_KEYS.settings, {}));
  return language ? languageOfSettings(language) : languageOfDevice(navigator.language);
}

/** Texts that take longer than this are shown in German first. */
const PATIENCE_MS = 2000;

export function LanguageProvider({ children }: { children: ReactNode }) {
  const [lang, showLang] = useState("de");
  const [isFound, setIsFound] = useState(false);
  /** Counts the choices: a slow load or the start-up read gives way to a later one. */
  const choices = useRef(0);

  /** Shows a language once its texts are there; until then, and if they can't be had, the old one stays. */
  const switchTo = useCallback(async (code: string) => {
    const mine = ++choices.current;
    let isLoaded = true;
    try {
      await loadTexts(code);
    } catch (error) {
      isLoaded = false;
      console.error(`The texts of "${code}" can't be loaded:`, error);
    }
    if (mine !== choices.current) return;
    if (isLoaded) showLang(code);
    setIsFound(true);
  }, []);

  useEffect(() => {
    if (isPhone()) void switchTo(likelyLanguage());
    const atStart = choices.current;
    let removed = false;
    const patience = setTimeout(() => setIsFound(true), PATIENCE_MS);
    const resolveLanguage = async () => {
      const stored = (await api().settings.get())?.language;
      if (removed || choices.current !== atStart) return;
      if (stored) {
        await switchTo(languageOfSettings(stored));
        return;
      }
      const language = languageOfDevice(navigator.language);
      await switchTo(language);
      if (removed) return;
      // Written only where there is still none: a choice made meanwhile stands.
      await updateSettings((settings) => ({ language: settings.language || language }));
    };
    // Without settings the journal speaks German; the next start asks again.
    resolveLanguage().catch(() => setIsFound(true));
    return () => {
      removed = true;
      clearTimeout(patience);
    };
  }, [switchTo]);

  // Screen readers speak by it, and words are hyphenated by it: it changes together with the texts.
  useLayoutEffect(() => {
    document.documentElement.lang = lang;
  }, [lang]);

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
  return (
    <LanguageFoundContext value={isFound}>
      <LanguageContext value={value}>{children}</LanguageContext>
    </LanguageFoundContext>
  );
}
