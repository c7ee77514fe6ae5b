import type { LanguageCode } from "#/lib/text";
import { de } from "./de";
import { en, type SettingsTexts } from "./en";
import { es } from "./es";
import { fr } from "./fr";
import { it } from "./it";

/** The texts that the settings page, its windows and its dialogs share. */
export const SETTINGS_TEXTS: Record<LanguageCode, SettingsTexts> = { de, en, es, fr, it };
