import { noteText, readStoredText } from "#/lib/storage";
import { settingOf } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";

const FONT_SIZE_KEY = "quillaby_fontSize";

const showFontSize = (size: number) =>
  document.documentElement.style.setProperty("--base-font-size", `${size}px`);

/** Takes over the font size of the settings. */
export function applyFontSize(settings: SettingsRecord): void {
  const size = settingOf(settings, "fontSize");
  showFontSize(size);
  noteText(FONT_SIZE_KEY, String(size));
}

/** The size that this device showed last, for the time before the settings are read. */
export function restoreFontSize(): void {
  showFontSize(settingOf({ fontSize: Number.parseInt(readStoredText(FONT_SIZE_KEY) ?? "", 10) }, "fontSize"));
}
