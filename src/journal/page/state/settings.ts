import { settingOf, soundSettings } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";
import type { PageSettings } from "../types";

/** What of the settings the page goes by. The question of the day stays hidden for a page that has hidden it. */
export function pageSettingsOf(record: SettingsRecord): Omit<PageSettings, "showReflectionQuestion"> {
  const { quotes = [] } = soundSettings(record);
  return {
    quillabyCount: settingOf(record, "quillabyCount"),
    optional1Enabled: settingOf(record, "quillabyOptional1Enabled"),
    optional1Text: settingOf(record, "quillabyOptional1Text"),
    optional1TimeOfDay: settingOf(record, "quillabyOptional1TimeOfDay"),
    optional2Enabled: settingOf(record, "quillabyOptional2Enabled"),
    optional2Text: settingOf(record, "quillabyOptional2Text"),
    optional2TimeOfDay: settingOf(record, "quillabyOptional2TimeOfDay"),
    quotes,
    alwaysShowToolbar: settingOf(record, "alwaysShowToolbar"),
    autosaveEnabled: settingOf(record, "autosaveEnabled"),
    autosaveMinutes: settingOf(record, "autosaveMinutes"),
  };
}

export const DEFAULT_PAGE_SETTINGS: PageSettings = { ...pageSettingsOf({}), showReflectionQuestion: true };

/** Brings the gratitude fields to the wanted number. Only blank ones come and go. */
export function withFieldCount(items: string[], count: number): string[] {
  const fitted = [...items];
  while (fitted.length < count) fitted.push("");
  for (let i = fitted.length - 1; i >= 0 && fitted.length > count; i--) {
    if (!fitted[i]?.trim()) fitted.splice(i, 1);
  }
  return fitted;
}
