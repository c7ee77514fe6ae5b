import type { SettingsRecord } from "#/settings/record";
import { DEFAULT_QUOTES } from "../../quotes/defaultQuotes";
import type { PageSettings } from "../types";

export const DEFAULT_PAGE_SETTINGS: PageSettings = {
  quillabyModeSetting: false,
  quillabyCount: 3,
  optional1Enabled: false,
  optional1Text: "",
  optional1TimeOfDay: "any",
  optional2Enabled: false,
  optional2Text: "",
  optional2TimeOfDay: "any",
  showReflectionQuestion: true,
  quotes: DEFAULT_QUOTES,
  alwaysShowToolbar: false,
  autosaveEnabled: false,
  autosaveMinutes: 5,
};

const isBoolean = (value: unknown) => typeof value === "boolean";
const isNumber = (value: unknown) => typeof value === "number" && Number.isFinite(value);

/** Takes over what the record holds; all else stays as it was. */
export function takeSettings(before: PageSettings, record: SettingsRecord): PageSettings {
  const taken = <T>(value: T | undefined, isRight: (value: unknown) => boolean, old: T): T =>
    isRight(value) ? (value as T) : old;
  const timeOfDay = (value: string | undefined, old: "any" | "evening") =>
    value === undefined ? old : value === "evening" ? "evening" : "any";
  const { quotes } = record;
  return {
    ...before,
    quillabyModeSetting: taken(record.quillabyMode, isBoolean, before.quillabyModeSetting),
    quillabyCount: taken(record.quillabyCount, isNumber, before.quillabyCount),
    optional1Enabled: taken(record.quillabyOptional1Enabled, isBoolean, before.optional1Enabled),
    optional1Text: record.quillabyOptional1Text ?? before.optional1Text,
    optional1TimeOfDay: timeOfDay(record.quillabyOptional1TimeOfDay, before.optional1TimeOfDay),
    optional2Enabled: taken(record.quillabyOptional2Enabled, isBoolean, before.optional2Enabled),
    optional2Text: record.quillabyOptional2Text ?? before.optional2Text,
    optional2TimeOfDay: timeOfDay(record.quillabyOptional2TimeOfDay, before.optional2TimeOfDay),
    quotes: Array.isArray(quotes) ? (quotes.length > 0 ? quotes : DEFAULT_QUOTES) : before.quotes,
    alwaysShowToolbar: taken(record.alwaysShowToolbar, isBoolean, before.alwaysShowToolbar),
    autosaveEnabled: taken(record.autosaveEnabled, isBoolean, before.autosaveEnabled),
    autosaveMinutes: taken(record.autosaveMinutes, isNumber, before.autosaveMinutes),
  };
}

/** Brings the gratitude fields to the wanted number. Only blank ones come and go. */
export function withFieldCount(items: string[], count: number): string[] {
  const fitted = [...items];
  while (fitted.length < count) fitted.push("");
  for (let i = fitted.length - 1; i >= 0 && fitted.length > count; i--) {
    if (!fitted[i]?.trim()) fitted.splice(i, 1);
  }
  return fitted;
}
