import { readStoredJson } from "#/lib/storage";
import type { LanguageCode } from "#/lib/text";
import type { SettingsRecord } from "#/settings/record";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";

/** For what the phone itself says: in the language of the settings; German is the journal's first language. */
export function inSettingsLanguage<T>(texts: Record<LanguageCode, T>): T {
  const { language = "de" } = readStoredJson<SettingsRecord | null>(MOBILE_STORAGE_KEYS.settings, null) ?? {};
  return Object.hasOwn(texts, language) ? texts[language as LanguageCode] : texts.de;
}
