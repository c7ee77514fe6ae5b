import type { SettingsRecord } from "#/settings/record";

/** While this class is on the document element, the style sheet masks what is written. */
const CLASS = "psst-mode";

export const isPsstOn = (settings: SettingsRecord | undefined): boolean =>
  settings?.psstMode === true || settings?.psstMode === "true";

export const isMasked = (): boolean => document.documentElement.classList.contains(CLASS);

export const mask = (on: boolean): boolean => document.documentElement.classList.toggle(CLASS, on);
